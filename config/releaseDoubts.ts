/*
 * Looks through finished settings for gaps that don't stop a build and returns a sentence for
 * each, or an empty list.
 */
import type { BuildSettings } from './BuildSettings.ts'

/** What a release can be built with, though its phones will miss something. Nobody does on this machine. */
export function releaseDoubts(settings: BuildSettings): string[] {
  const { apiOrigin, publicWebOrigin, staticHost, assetOriginOverride, otaPublicKey, releaseSequence } =
    settings
  const doubts: string[] = []
  // A bare host has the pathname "/", and the port is empty for https on 443, so only a real path
  // or an unusual port is doubted.
  const { protocol, port, pathname } = new URL(staticHost)
  if (!isLocal(staticHost)) {
    if (!otaPublicKey) doubts.push('Web updates are off: TAVIK_OTA_PUBLIC_KEY is not set.')
    if (protocol !== 'https:' || port || pathname !== '/') {
      doubts.push(
        'Web updates are off: TAVIK_STATIC_HOST must be https:// and a host, without port and path.',
      )
    }
    if (!releaseSequence) doubts.push('Older pages may replace these: TAVIK_RELEASE_SEQUENCE is not set.')
  }

  const addresses = [apiOrigin, publicWebOrigin, staticHost, assetOriginOverride]
  // The scheme is tested first because the asset origin may be empty, and new URL throws on an
  // empty text.
  const unsafe = addresses.filter(address => address.startsWith('http:') && !isLocal(address))
  if (unsafe.length > 0) {
    // One host may serve several addresses; the Set names it once.
    doubts.push(`The phone may refuse requests without https: ${[...new Set(unsafe)].join(', ')}`)
  }
  return doubts
}

const isLocal = (address: string) => ['127.0.0.1', 'localhost'].includes(new URL(address).hostname)

/*
 * Reads an untyped manifest into one normal form, builds the text that its signature is made over,
 * and checks that signature. Parsing comes first, since the text is rebuilt from the parsed fields
 * and not from the bytes received. A parsed manifest is merely well formed: who made it is known
 * once the verification answers true.
 */
import { isCount, isPlainObject, isPositiveCount } from '@/shared/values.ts'
import { type BuildTarget, type ReleaseChannel, validateStaticAssetUrl } from './staticAssetUrl.ts'

/** Names a version of the app's pages. The signature covers every other field. */
export interface OtaManifest {
  schemaVersion: 1
  /**
   * The same value as sha256, in lower case.
   */
  version: string
  sourceRevision: string
  url: string
  sha256: string
  /** The lowest build of the shell that can run these pages. */
  minNativeBuild: number
  channel: ReleaseChannel
  buildTarget: BuildTarget
  rolloutPercent: 100
  releaseSequence: number
  signatureAlgorithm: 'RS256'
  signature: string
}

/** Null for anything but a well-formed manifest of this channel and target. */
export function parseOtaManifest(
  value: unknown,
  channel: ReleaseChannel,
  buildTarget: BuildTarget,
  allowLocalTest = false,
): OtaManifest | null {
  if (!isPlainObject(value)) return null
  const { schemaVersion, rolloutPercent, signatureAlgorithm, minNativeBuild, releaseSequence } = value
  if (schemaVersion !== 1 || rolloutPercent !== 100 || signatureAlgorithm !== 'RS256') return null
  // A manifest for another channel or platform can carry a valid signature too, so both must match
  // what the caller runs.
  if (value.channel !== channel || value.buildTarget !== buildTarget) return null
  if (!isCount(minNativeBuild) || !isPositiveCount(releaseSequence)) return null

  const sha256 = lowerCaseHex(value.sha256, 64)
  const sourceRevision = lowerCaseHex(value.sourceRevision, 40)
  // Both hashes are lowered before they are compared, so "AB…" and "ab…" count as the same bundle.
  if (!sha256 || !sourceRevision || lowerCaseHex(value.version, 64) !== sha256) return null
  if (typeof value.url !== 'string' || !isSignature(value.signature)) return null
  // The path holds the hash, so address and checksum can't name different bundles. The normalised
  // address goes into the signing text, so the signer has to use that spelling.
  const url = validateStaticAssetUrl(value.url, `/app/bundles/${sha256}.zip`, channel, allowLocalTest)
  if (!url) return null

  return {
    schemaVersion,
    version: sha256,
    sourceRevision,
    url,
    sha256,
    minNativeBuild,
    channel,
    buildTarget,
    rolloutPercent,
    releaseSequence,
    signatureAlgorithm,
    signature: value.signature,
  }
}

function lowerCaseHex(value: unknown, length: number): string | null {
  if (typeof value !== 'string' || value.length !== length || !/^[0-9a-f]+$/i.test(value)) return null
  return value.toLowerCase()
}

function isSignature(value: unknown): value is string {
  // An RSA signature by a 2048-bit key has 256 bytes, which base64 writes as 86 groups of four:
  // 344 characters.
  return (
    typeof value === 'string' &&
    value.length >= 344 &&
    value.length <= 1024 &&
    /^[A-Za-z0-9+/]+={0,2}$/.test(value)
  )
}

/** The order of the lines is part of the agreement with the signer. */
export function otaManifestSigningText(manifest: Omit<OtaManifest, 'signature'>): string {
  // The empty last item ends the text with a line break. Without it the bytes differ and existing
  // signatures fail.
  return [
    'tavik-ota-manifest-v2',
    `schemaVersion=${manifest.schemaVersion}`,
    `version=${manifest.version}`,
    `sourceRevision=${manifest.sourceRevision}`,
    `url=${manifest.url}`,
    `sha256=${manifest.sha256}`,
    `minNativeBuild=${manifest.minNativeBuild}`,
    `channel=${manifest.channel}`,
    `buildTarget=${manifest.buildTarget}`,
    `rolloutPercent=${manifest.rolloutPercent}`,
    `releaseSequence=${manifest.releaseSequence}`,
    `signatureAlgorithm=${manifest.signatureAlgorithm}`,
    '',
  ].join('\n')
}

const ALGORITHM = { name: 'RSASSA-PKCS1-v1_5', hash: 'SHA-256' }

/** Whether the holder of our private key signed this manifest. Whatever can't be checked counts as forged. */
export async function verifyOtaManifestSignature(
  manifest: OtaManifest,
  publicKeyPem: string,
): Promise<boolean> {
  // atob takes no dashes, so the header and footer of the PEM go, along with all white space.
  const keyText = publicKeyPem.replace(/-----[^-]+-----|\s/g, '')
  if (!keyText) return false
  try {
    const key = await crypto.subtle.importKey('spki', bytesOf(keyText), ALGORITHM, false, ['verify'])
    const text = new TextEncoder().encode(otaManifestSigningText(manifest))
    // The await keeps a rejection inside the try; a bare return would hand the caller an error
    // instead of false.
    return await crypto.subtle.verify(ALGORITHM, key, bytesOf(manifest.signature), text)
  } catch {
    return false
  }
}

/**
 * atob gives one character per byte, with a code from 0 to 255.
 */
const bytesOf = (base64: string) => Uint8Array.from(atob(base64), character => character.charCodeAt(0))

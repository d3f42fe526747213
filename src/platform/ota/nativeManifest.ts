/*
 * Turns an untyped manifest into the entry for one platform, then weighs an installed build
 * against that entry. The parser settles that the numbers are usable and in order, so the decision
 * can simply compare them. It ends in a hard notice, a soft one or none. Neither step keeps state.
 */
import { trimmedText } from '@/shared/looseFields.ts'
import { parseUrl } from '@/shared/parseUrl.ts'
import { asPlainObject, isCount, isPositiveCount } from '@/shared/values.ts'

export type NativeUpdatePlatform = 'android' | 'ios'

/** The builds of the shell that people can install on one platform. */
export interface NativeManifestEntry {
  latestBuild: number
  minSupportedBuild: number
  latestVersionName?: string
  releaseNotes?: string
  apkUrl?: string
  appStoreUrl?: string
}

export interface NativeUpdateNotice {
  /** "hard": this build no longer works with our servers. "soft": there is a newer one. */
  kind: 'hard' | 'soft'
  platform: NativeUpdatePlatform
  currentBuild: number
  latestBuild: number
  latestVersionName?: string
  releaseNotes?: string
  /**
   * Unset when the entry has no https address for the platform; the notice is given all the same.
   */
  upgradeUrl?: string
}

export function parseNativeManifestEntry(
  manifest: unknown,
  platform: NativeUpdatePlatform,
): NativeManifestEntry | null {
  const entry = asPlainObject(asPlainObject(manifest)?.[platform])
  if (!entry) return null
  const { latestBuild, minSupportedBuild } = entry
  // Old builds are sent to the latest one, so a minimum above it would ask for an update that
  // doesn't help: minimum 13 with latest 12 voids the entry.
  if (!isPositiveCount(latestBuild) || !isCount(minSupportedBuild) || minSupportedBuild > latestBuild) {
    return null
  }
  return {
    latestBuild,
    minSupportedBuild,
    latestVersionName: trimmedText(entry.latestVersionName),
    releaseNotes: trimmedText(entry.releaseNotes),
    apkUrl: secureUrlOf(entry.apkUrl),
    appStoreUrl: secureUrlOf(entry.appStoreUrl),
  }
}

/**
 * A bad address costs its own field, not the whole entry.
 */
function secureUrlOf(value: unknown): string | undefined {
  const url = typeof value === 'string' ? parseUrl(value) : null
  return url?.protocol === 'https:' ? url.href : undefined
}

export function decideNativeUpdateNotice(
  platform: NativeUpdatePlatform,
  currentBuild: number,
  entry: NativeManifestEntry,
): NativeUpdateNotice | null {
  const { latestBuild, minSupportedBuild, latestVersionName, releaseNotes } = entry
  // With latest 12 and minimum 9, build 8 gets a hard notice, 9 to 11 a soft one and 12 none.
  if (!isCount(currentBuild) || currentBuild >= latestBuild) return null
  return {
    kind: currentBuild < minSupportedBuild ? 'hard' : 'soft',
    platform,
    currentBuild,
    latestBuild,
    latestVersionName,
    releaseNotes,
    upgradeUrl: platform === 'android' ? entry.apkUrl : entry.appStoreUrl,
  }
}

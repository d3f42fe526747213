/*
 * Keeps a forced-update notice in the preferences, so that it can be shown again without asking
 * the server. A gate is made of two entries: one per platform that names the minimum build, and a
 * record under that build which holds the notice. Restoring and forgetting both start from the
 * first entry, as it alone leads to the record. Whoever replaces a gate has to forget the old one
 * first, or a record for another minimum is left behind.
 */
import { parseStoredJson } from '@/shared/parseStoredJson.ts'
import { isPlainObject } from '@/shared/values.ts'
import type { NativeUpdateNotice, NativeUpdatePlatform } from './nativeManifest.ts'
import { parseBuildNumber } from './updateCheckRules.ts'

/** A gate stays shut at every start, also without a network, until the app is new enough or the manifest drops it. */
export interface HardGateOptions {
  getPreference(key: string): Promise<string | null>
  setPreference(key: string, value: string): Promise<void>
  removePreference(key: string): Promise<void>
  onNotice(notice: NativeUpdateNotice): void
}

const currentGateKey = (platform: NativeUpdatePlatform) => `tavik.native-update.hard-gate.current.${platform}`
const gateRecordKey = (platform: NativeUpdatePlatform, minSupportedBuild: number) =>
  `tavik.native-update.hard-gate.${platform}.${minSupportedBuild}`

export async function persistHardGate(
  { setPreference }: HardGateOptions,
  notice: NativeUpdateNotice,
  minSupportedBuild: number,
) {
  const { platform } = notice
  try {
    const record = JSON.stringify({ minSupportedBuild, notice })
    // The record goes first: if writing it fails, no current entry is written that would point to
    // nothing.
    await setPreference(gateRecordKey(platform, minSupportedBuild), record)
    await setPreference(currentGateKey(platform), String(minSupportedBuild))
  } catch {
    // The gate is shown all the same; the next check writes it again.
  }
}

/** Shows the remembered gate again, or forgets it once the app is new enough. Answers whether it shows. */
export async function restoreHardGate(
  options: HardGateOptions,
  platform: NativeUpdatePlatform,
  currentBuild: number,
): Promise<boolean> {
  const minSupportedBuild = parseBuildNumber(await options.getPreference(currentGateKey(platform)))
  if (minSupportedBuild === null) return false

  const record = await options.getPreference(gateRecordKey(platform, minSupportedBuild)).catch(() => null)
  const notice = parseGateRecord(record, platform, minSupportedBuild)
  // With a minimum of 12, build 11 still meets the gate and build 12 is through. A record that is
  // missing or doesn't fit is forgotten in the same way.
  if (notice && currentBuild < minSupportedBuild) {
    // The record holds the build from when the gate was written; the app may have been updated
    // since without reaching the minimum.
    options.onNotice({ ...notice, currentBuild })
    return true
  }
  await forgetHardGate(options, platform)
  return false
}

export async function forgetHardGate(
  { getPreference, removePreference }: HardGateOptions,
  platform: NativeUpdatePlatform,
) {
  // Read before anything is removed, since the record's key can't be built without this number.
  const minSupportedBuild = parseBuildNumber(await getPreference(currentGateKey(platform)).catch(() => null))
  if (minSupportedBuild === null) return
  const keys = [currentGateKey(platform), gateRecordKey(platform, minSupportedBuild)]
  // One removal that fails neither stops the other nor rejects, so the caller can go on to write a
  // new gate.
  await Promise.allSettled(keys.map(removePreference))
}

function parseGateRecord(
  text: string | null,
  platform: NativeUpdatePlatform,
  minSupportedBuild: number,
): NativeUpdateNotice | null {
  const record = parseStoredJson(text)
  // The minimum is in the record as well as in its key; if the two differ, the record isn't used.
  if (!isPlainObject(record) || record.minSupportedBuild !== minSupportedBuild) return null
  const { notice } = record
  // The stored text may have any shape, so the kind, the platform and both builds are checked
  // before the cast; if one doesn't fit, the answer is null and `restoreHardGate` drops the gate.
  const isValid =
    isPlainObject(notice) &&
    notice.kind === 'hard' &&
    notice.platform === platform &&
    Number.isSafeInteger(notice.currentBuild) &&
    Number.isSafeInteger(notice.latestBuild)
  return isValid ? (notice as unknown as NativeUpdateNotice) : null
}

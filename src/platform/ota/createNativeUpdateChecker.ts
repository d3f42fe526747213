import { clock } from '@/shared/clock.ts'
import { isOneOf } from '@/shared/values.ts'
import { forgetHardGate, type HardGateOptions, persistHardGate, restoreHardGate } from './hardGate.ts'
import {
  decideNativeUpdateNotice,
  type NativeUpdatePlatform,
  parseNativeManifestEntry,
} from './nativeManifest.ts'
import {
  MANIFEST_TIMEOUT_MS,
  parseBuildNumber,
  type RequestManifest,
  requestManifestWithTimeout,
  wasCheckedLately,
} from './updateCheckRules.ts'

const LAST_CHECKED_AT = 'tavik.native-update.last-checked-at'
const softPromptedKey = (platform: NativeUpdatePlatform, latestBuild: number) =>
  `tavik.native-update.soft-prompted.${platform}.${latestBuild}`

export interface NativeUpdateOptions extends HardGateOptions {
  /** Empty: nobody is ever asked to update. */
  manifestUrl: string
  now?: () => number
  timeoutMs?: number
  getNativeInfo(): Promise<{ build: string; platform: string }>
  requestManifest: RequestManifest
  /** The published manifest demands no update: a gate that still shows was a mistake. */
  onGateLifted?(): void
}

/** Tells when the installed app is too old, or older than the latest one. Whatever goes wrong, it says nothing. */
export function createNativeUpdateChecker(options: NativeUpdateOptions) {
  const { now = clock.now, timeoutMs = MANIFEST_TIMEOUT_MS, getPreference, setPreference, onNotice } = options
  const manifestUrl = options.manifestUrl.trim()

  async function run() {
    if (!manifestUrl) return
    const { platform, build } = await options.getNativeInfo()
    const currentBuild = parseBuildNumber(build)
    if (!isOneOf(['android', 'ios'] as const, platform) || currentBuild === null) return
    await restoreHardGate(options, platform, currentBuild)

    const lastCheckedAt = await getPreference(LAST_CHECKED_AT).catch(() => null)
    if (wasCheckedLately(lastCheckedAt, now())) return
    // Before the request, so that a server in trouble isn't asked at every turn.
    await setPreference(LAST_CHECKED_AT, String(now())).catch(() => {})
    const manifest = await requestManifestWithTimeout(
      options.requestManifest,
      manifestUrl,
      timeoutMs,
      'native update manifest request timed out',
    )

    const entry = parseNativeManifestEntry(manifest, platform)
    if (!entry) return
    const notice = decideNativeUpdateNotice(platform, currentBuild, entry)
    await forgetHardGate(options, platform)
    if (notice?.kind === 'hard') {
      await persistHardGate(options, notice, entry.minSupportedBuild)
      return onNotice(notice)
    }

    options.onGateLifted?.()
    if (!notice) return
    const promptedKey = softPromptedKey(platform, notice.latestBuild)
    if ((await getPreference(promptedKey)) === '1') return
    await setPreference(promptedKey, '1').catch(() => {})
    onNotice(notice)
  }

  return { check: () => run().catch(() => {}) }
}

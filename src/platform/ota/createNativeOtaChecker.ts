/*
 * Asks for the release manifest and has the shell download the pages it names and choose them for
 * the next start. `check` guards a single `run`, which passes configuration, throttle, request,
 * parsing, build and signature in turn before `install` compares the release with the stored
 * sequence, the running pages and the last version that failed. The phone is reached through the
 * functions in `NativeOtaOptions`, and what must outlast a start is kept in three preferences.
 */
import { clock } from '@/shared/clock.ts'
import type { WebBundle } from '../shell/nativeShell.ts'
import { type OtaManifest, parseOtaManifest } from './otaManifest.ts'
import { isBuildTarget, isReleaseChannel, validateOtaManifestUrl } from './staticAssetUrl.ts'
import {
  MANIFEST_TIMEOUT_MS,
  parseBuildNumber,
  type RequestManifest,
  requestManifestWithTimeout,
  wasCheckedLately,
} from './updateCheckRules.ts'

const LAST_CHECKED_AT = 'tavik.native-ota.last-checked-at'
/**
 * Under another key, phones would lose the sequence they have accepted and count from 0 again,
 * which lets old signed releases back in.
 */
const ACCEPTED_SEQUENCE = 'tavik.native-ota.accepted-sequence'
const FAILED_VERSION = 'tavik.native-ota.failed-version'

export interface NativeOtaOptions {
  manifestUrl: string
  channel: string
  buildTarget: string
  /** Of the running pages: only a higher one is installed. */
  ownSequence?: number
  allowLocalTest?: boolean
  now?: () => number
  timeoutMs?: number
  getNativeInfo(): Promise<{ build: string }>
  getPreference(key: string): Promise<string | null>
  setPreference(key: string, value: string): Promise<void>
  requestManifest: RequestManifest
  verifyManifestSignature(manifest: OtaManifest): Promise<boolean>
  getCurrentBundle(): Promise<WebBundle>
  getNextBundle(): Promise<WebBundle | null>
  replaceStaleNextBundle(bundleId: string): Promise<void>
  downloadBundle(source: { url: string; version: string; checksum: string }): Promise<WebBundle>
  setNextBundle(bundleId: string): Promise<void>
  /** The pages that didn't start; the shell names them once, and an old shell never. */
  takeFailedBundle?(): Promise<WebBundle | null>
}

/** Brings newer pages onto the phone. Whatever goes wrong, the app keeps the pages it has and says nothing. */
export function createNativeOtaChecker(options: NativeOtaOptions) {
  const { channel, buildTarget, now = clock.now, timeoutMs = MANIFEST_TIMEOUT_MS } = options
  const allowLocalTest = options.allowLocalTest === true
  const ownSequence = options.ownSequence ?? 0
  // The check under way, shared by all who call meanwhile; null between checks.
  let running: Promise<void> | null = null

  async function run(ignoreThrottle: boolean) {
    if (!isReleaseChannel(channel) || !isBuildTarget(buildTarget)) return
    const manifestUrl = validateOtaManifestUrl(options.manifestUrl, channel, buildTarget, allowLocalTest)
    if (!manifestUrl) return
    // Without a number there is nothing to hold against `minNativeBuild`, so the check ends before
    // it is noted or sent.
    const nativeBuild = parseBuildNumber((await options.getNativeInfo()).build)
    if (nativeBuild === null) return

    // A time that can't be read is treated like one that was never stored.
    const lastCheckedAt = await options.getPreference(LAST_CHECKED_AT).catch(() => null)
    if (!ignoreThrottle && wasCheckedLately(lastCheckedAt, now())) return
    // Before the request, so that a server in trouble isn't asked at every turn.
    await options.setPreference(LAST_CHECKED_AT, String(now())).catch(() => {})

    const answer = await requestManifestWithTimeout(options.requestManifest, manifestUrl, timeoutMs)
    const manifest = parseOtaManifest(answer, channel, buildTarget, allowLocalTest)
    if (!manifest || nativeBuild < manifest.minNativeBuild) return
    if (!(await options.verifyManifestSignature(manifest))) return
    await install(manifest)
  }

  async function install(manifest: OtaManifest) {
    // Nothing stored counts as 0, but a damaged value ends the install: starting over from 0 would
    // let old releases in again.
    const acceptedSequence = parseBuildNumber((await options.getPreference(ACCEPTED_SEQUENCE)) ?? '0')
    // Old releases stay signed, though their faults are known by now.
    if (acceptedSequence === null || manifest.releaseSequence < acceptedSequence) return
    // Only raises the stored value: release 7 replaces 6, while a stored 7 isn't written again.
    const acceptSequence = async () => {
      if (manifest.releaseSequence > acceptedSequence) {
        await options.setPreference(ACCEPTED_SEQUENCE, String(manifest.releaseSequence))
      }
    }

    // With an `ownSequence` of 7, releases up to 7 are refused. The `||` then leaves the shell's
    // one-time answer about a failed bundle unasked.
    const isRefused =
      manifest.releaseSequence <= ownSequence || manifest.version === (await lastFailedVersion())
    const [current, next] = await Promise.all([options.getCurrentBundle(), options.getNextBundle()])
    // Only the shell's checksum is lowered in case, so `sha256` has to arrive in lower case.
    const isWanted = (bundle: WebBundle) =>
      bundle.version === manifest.version && bundle.checksum.toLowerCase() === manifest.sha256
    // Stands before the returns below, so that a refused or outdated bundle doesn't go on waiting
    // when nothing new is installed.
    if (next && (isRefused || !isWanted(next))) await options.replaceStaleNextBundle(current.id)
    if (isRefused) return
    // One version with two contents: it is neither downloaded nor accepted.
    if (current.version === manifest.version && !isWanted(current)) return
    // Nothing to fetch, but the sequence is still noted, so that older releases are turned away
    // from now on.
    if (isWanted(current) || (next && isWanted(next))) return acceptSequence()

    const { url, version, sha256 } = manifest
    const downloaded = await options.downloadBundle({ url, version, checksum: sha256 })
    // Without an id there is nothing to choose; the sequence stays as it was, and a later check
    // can try again.
    if (!downloaded.id) return
    // After the download, so that a lost one leaves the sequence alone, and before the choice, so
    // that pages are never chosen while the sequence lags behind. If the app closes in between,
    // the release equals the stored sequence and is fetched again.
    await acceptSequence()
    await options.setNextBundle(downloaded.id)
  }

  // Stores what the shell names, since later checks have only the preference to go by. One version
  // is remembered: a new failure overwrites the one before.
  async function lastFailedVersion(): Promise<string | null> {
    const failed = await options.takeFailedBundle?.().catch(() => null)
    if (failed) await options.setPreference(FAILED_VERSION, failed.version)
    return failed?.version ?? options.getPreference(FAILED_VERSION)
  }

  return {
    /** One check at a time: a call during a check waits for that one. */
    check({ ignoreThrottle = false } = {}): Promise<void> {
      // A call that joins a running check takes it as it was started; its own `ignoreThrottle` has
      // no effect.
      running ??= run(ignoreThrottle)
        .catch(() => {})
        .finally(() => {
          // Also after a failure, or every later call would get the finished check back.
          running = null
        })
      return running
    },
  }
}

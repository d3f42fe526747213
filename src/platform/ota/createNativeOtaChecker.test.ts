/*
 * Runs the checker against a fake phone whose shell calls are spies and whose preferences live in
 * a map. `startPhone` publishes one manifest, release 7 with version `wanted`; the tests vary the
 * phone's state and look at what was downloaded, chosen for the next start and stored as the
 * accepted sequence. The checker's clock stands still unless `wait` moves it, so a second `check`
 * on the same phone needs `ignoreThrottle` to get past the six-hour limit.
 */
import { expect, test, vi } from 'vitest'
import type { WebBundle } from '../shell/nativeShell.ts'
import { createNativeOtaChecker } from './createNativeOtaChecker.ts'

const HOUR_MS = 60 * 60 * 1000
/**
 * The checksum defaults to the version because the manifest below uses one string for both;
 * passing another makes a bundle with the right version and the wrong content.
 */
const bundle = (version: string, checksum = version): WebBundle => ({
  id: version.slice(0, 2),
  version,
  checksum,
})
const wanted = bundle('ab'.repeat(32))
const older = bundle('12'.repeat(32))

interface Phone {
  build?: string
  current?: WebBundle
  next?: WebBundle | null
  /**
   * Stored as text under the accepted-sequence key; when left out nothing is stored, and the
   * checker counts from 0.
   */
  sequence?: string
  isSigned?: boolean
  /**
   * The release of the running pages; when left out it counts as 0, so release 7 is newer.
   */
  ownSequence?: number
  failed?: WebBundle
}

/** A phone with its stored values, for which version `wanted` is published as release 7. */
function startPhone(phone: Phone = {}) {
  const { build = '10', current = older, next = null, sequence, isSigned = true, ownSequence, failed } = phone
  const stored = new Map<string, string>()
  if (sequence) stored.set('tavik.native-ota.accepted-sequence', sequence)
  let nowMs = 1_800_000_000_000
  const shell = {
    requestManifest: vi.fn(async () => ({
      schemaVersion: 1,
      version: wanted.version,
      sourceRevision: 'cd'.repeat(20),
      url: `https://127.0.0.1/app/bundles/${wanted.version}.zip`,
      sha256: wanted.version,
      minNativeBuild: 10,
      channel: 'dev',
      buildTarget: 'android_app',
      rolloutPercent: 100,
      releaseSequence: 7,
      signatureAlgorithm: 'RS256',
      signature: 'A'.repeat(512),
    })),
    replaceStaleNextBundle: vi.fn(async () => {}),
    downloadBundle: vi.fn(async () => wanted),
    setNextBundle: vi.fn(async () => {}),
    takeFailedBundle: vi.fn<() => Promise<WebBundle | null>>(async () => null),
  }
  // Only the first ask names the failed bundle, later ones get null again, so the checker has to
  // remember the version by itself.
  if (failed) shell.takeFailedBundle.mockResolvedValueOnce(failed)
  const checker = createNativeOtaChecker({
    ...shell,
    manifestUrl: 'https://127.0.0.1/app/manifests/web-manifest-android.json',
    channel: 'dev',
    buildTarget: 'android_app',
    ownSequence,
    now: () => nowMs,
    getNativeInfo: async () => ({ build }),
    getPreference: async key => stored.get(key) ?? null,
    setPreference: async (key, value) => void stored.set(key, value),
    verifyManifestSignature: async () => isSigned,
    getCurrentBundle: async () => current,
    getNextBundle: async () => next,
  })
  // The same spies went into the checker, so changing an answer on the returned phone changes what
  // its next check gets.
  return {
    ...shell,
    ...checker,
    acceptedSequence: () => stored.get('tavik.native-ota.accepted-sequence'),
    wait: (ms: number) => {
      nowMs += ms
    },
  }
}

test('a newer version is downloaded for the next start', async () => {
  // 6 is below release 7, so the release is accepted and the stored value moves up to 7.
  const phone = startPhone({ sequence: '6' })
  await phone.check()
  expect(phone.downloadBundle).toHaveBeenCalledWith({
    url: `https://127.0.0.1/app/bundles/${wanted.version}.zip`,
    version: wanted.version,
    checksum: wanted.checksum,
  })
  expect(phone.setNextBundle).toHaveBeenCalledWith(wanted.id)
  expect(phone.acceptedSequence()).toBe('7')
})

// The rows stop the check at different points: a build without a number before the request, a
// build of 9 against the minimum of 10 after it, then the signature. The last three get as far as
// `install`: release 7 is below a stored 8, '6.0' is no valid sequence, and the running version
// has another checksum than the manifest.
test.each<Phone & { name: string }>([
  { name: 'a false signature', isSigned: false },
  { name: 'a shell that is too old', build: '9' },
  { name: 'a shell without a number', build: 'debug' },
  { name: 'a newer release seen before', sequence: '8' },
  { name: 'a damaged sequence', sequence: '6.0' },
  { name: 'this version with other content', current: bundle(wanted.version, 'ff') },
])('$name changes nothing', async ({ name: _, ...phoneState }) => {
  const phone = startPhone(phoneState)
  await phone.check()
  expect(phone.downloadBundle).not.toHaveBeenCalled()
  // Rows without a sequence expect `undefined` here: not even a first value may be written.
  expect(phone.acceptedSequence()).toBe(phoneState.sequence)
})

test('pages that are as new as the published ones stay, also when older ones were chosen already', async () => {
  // Release 7 is not above the running 7, so it is refused, and `wanted` is put aside although it
  // matches the manifest. With 6, further down, the same release is installed.
  const phone = startPhone({ ownSequence: 7, next: wanted })
  await phone.check()
  expect(phone.downloadBundle).not.toHaveBeenCalled()
  expect(phone.replaceStaleNextBundle).toHaveBeenCalledWith(older.id)

  const olderPhone = startPhone({ ownSequence: 6 })
  await olderPhone.check()
  expect(olderPhone.setNextBundle).toHaveBeenCalledWith(wanted.id)
})

test('a version that failed to start is left out for good, another one comes', async () => {
  const phone = startPhone({ failed: wanted })
  await phone.check()
  // The shell names no failed version this time; the one stored by the first check has to keep the
  // release out.
  await phone.check({ ignoreThrottle: true })
  expect(phone.downloadBundle).not.toHaveBeenCalled()

  // Only the version that failed is barred, so a failure of `older` doesn't hold back `wanted`.
  const nextRelease = startPhone({ failed: older })
  await nextRelease.check()
  expect(nextRelease.setNextBundle).toHaveBeenCalledWith(wanted.id)
})

test('a shell that knows of no failed versions gets new ones', async () => {
  const phone = startPhone()
  // A rejected ask counts as no failed version, and none is stored here either.
  phone.takeFailedBundle.mockReset().mockRejectedValue(new Error('not implemented'))
  await phone.check()
  expect(phone.setNextBundle).toHaveBeenCalledWith(wanted.id)
})

test('an update that got lost on the way comes with the next check', async () => {
  const phone = startPhone()
  // The download comes before the sequence is written, so after a failed one the release is as new
  // as before.
  phone.downloadBundle.mockRejectedValueOnce(new Error('another checksum'))
  await phone.check()
  expect(phone.acceptedSequence()).toBeUndefined()

  // The app was closed after the sequence had been written, and before the pages were chosen.
  phone.setNextBundle.mockRejectedValueOnce(new Error('closed'))
  await phone.check({ ignoreThrottle: true })
  expect(phone.acceptedSequence()).toBe('7')
  // Release 7 now equals the stored 7. Only lower ones are turned away, so it is downloaded and
  // chosen again.
  await phone.check({ ignoreThrottle: true })
  expect(phone.setNextBundle).toHaveBeenCalledTimes(2)
})

test('a version that runs already is only noted; another one that waits is put aside', async () => {
  // The waiting `older` doesn't match the manifest, so the shell is given the running bundle's id
  // to replace it; the sequence is then stored without a download.
  const phone = startPhone({ current: wanted, next: older })
  await phone.check()
  expect(phone.replaceStaleNextBundle).toHaveBeenCalledWith(wanted.id)
  expect(phone.downloadBundle).not.toHaveBeenCalled()
  expect(phone.acceptedSequence()).toBe('7')
})

test('asks once in six hours, also after a failure, and whatever the clock said before', async () => {
  const phone = startPhone()
  phone.requestManifest.mockRejectedValueOnce(new Error('offline'))
  // Two calls at once share one run and so one request, whose failure reaches neither caller.
  await Promise.all([phone.check(), phone.check()])
  phone.wait(6 * HOUR_MS - 1)
  await phone.check()
  expect(phone.requestManifest).toHaveBeenCalledTimes(1)
  await phone.check({ ignoreThrottle: true })
  expect(phone.requestManifest).toHaveBeenCalledTimes(2)
  // The stored time now lies in the future; that must not block checks until the clock has caught
  // up.
  phone.wait(-1000 * HOUR_MS)
  await phone.check()
  expect(phone.requestManifest).toHaveBeenCalledTimes(3)
})

test('a manifest that takes longer than three seconds is given up', async () => {
  vi.useFakeTimers()
  const phone = startPhone()
  const signals: AbortSignal[] = []
  // Takes the abort signal from the second argument and never settles, so only the time limit can
  // end the check.
  phone.requestManifest.mockImplementation((...[, signal]: unknown[]) => {
    signals.push(signal as AbortSignal)
    return new Promise(() => {})
  })
  const check = phone.check()
  await vi.advanceTimersByTimeAsync(3000)
  await check
  expect(signals[0]?.aborted).toBe(true)
  vi.useRealTimers()
})

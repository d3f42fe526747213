/*
 * Plays several starts of an app on one fake phone and collects the notices of each start. The
 * preferences, the clock and the published manifest outlast a start, while every `open` builds a
 * new checker for the installed build it is given, so the tests see what is remembered from one
 * start to the next. A remembered gate is shown before the manifest is asked for, and the manifest
 * may add a notice of its own, which is why one `open` can return two. Waiting six hours lets the
 * next start ask again.
 */
import { expect, test, vi } from 'vitest'
import { createNativeUpdateChecker } from './createNativeUpdateChecker.ts'
import type { NativeUpdateNotice } from './nativeManifest.ts'

const HOUR_MS = 60 * 60 * 1000

/** A phone on which an app can be installed and started again and again. */
function startPhone(published: object, platform = 'android') {
  const stored = new Map<string, string>()
  // Hands out the caller's own object, so a test that changes `published` has published a new
  // manifest.
  const requestManifest = vi.fn(async () => ({ [platform]: published }))
  const onGateLifted = vi.fn()
  let nowMs = 1_800_000_000_000
  return {
    stored,
    onGateLifted,
    requestManifest,
    wait: (ms: number) => {
      nowMs += ms
    },
    async open(build: string) {
      const notices: NativeUpdateNotice[] = []
      const checker = createNativeUpdateChecker({
        manifestUrl: 'https://static.example/native-manifest.json',
        now: () => nowMs,
        getNativeInfo: async () => ({ build, platform }),
        getPreference: async key => stored.get(key) ?? null,
        setPreference: async (key, value) => void stored.set(key, value),
        removePreference: async key => void stored.delete(key),
        requestManifest,
        onNotice: notice => notices.push(notice),
        onGateLifted,
      })
      await checker.check()
      return notices
    },
  }
}

test('the gate is remembered until the app is new enough, which is then told of the latest', async () => {
  const phone = startPhone({ latestBuild: 15, minSupportedBuild: 12, apkUrl: 'https://a.example/b.apk' })
  expect(await phone.open('10')).toMatchObject([{ kind: 'hard', upgradeUrl: 'https://a.example/b.apk' }])
  // No time has passed, so this notice comes from the stored record, with the current build filled
  // in anew; hence the single request.
  expect(await phone.open('11')).toMatchObject([{ kind: 'hard', currentBuild: 11, latestBuild: 15 }])
  expect(phone.requestManifest).toHaveBeenCalledTimes(1)

  phone.wait(6 * HOUR_MS)
  // 12 meets the minimum, so the stored gate is removed without being shown. It is still below 15,
  // which makes the new notice a soft one.
  expect(await phone.open('12')).toMatchObject([{ kind: 'soft' }])
  expect([...phone.stored.keys()]).toEqual([
    'tavik.native-update.last-checked-at',
    'tavik.native-update.soft-prompted.android.15',
  ])
})

test('a gate that still stands takes over what is published now', async () => {
  const published = { latestBuild: 15, minSupportedBuild: 12, releaseNotes: 'first' }
  const phone = startPhone(published)
  await phone.open('10')
  Object.assign(published, { minSupportedBuild: 13, releaseNotes: 'second' })
  phone.wait(6 * HOUR_MS)
  // The stored gate comes first, then the one from the new manifest. The start after that is
  // within six hours and shows only the new record.
  expect(await phone.open('10')).toMatchObject([{ releaseNotes: 'first' }, { releaseNotes: 'second' }])
  expect(await phone.open('10')).toMatchObject([{ releaseNotes: 'second' }])
  // The entry that names the current minimum, and one record: the record for 12 was removed before
  // the one for 13 was written.
  expect([...phone.stored.keys()].filter(key => key.includes('hard-gate'))).toHaveLength(2)
})

test('a gate that was published by mistake goes with the next manifest, but not without a valid one', async () => {
  const published = { latestBuild: 1000, minSupportedBuild: 1000 }
  const phone = startPhone(published)
  await phone.open('10')

  // A failed request leaves the stored gate standing, and uses up the six hours like any other.
  phone.requestManifest.mockRejectedValueOnce(new Error('offline'))
  phone.wait(6 * HOUR_MS)
  expect(await phone.open('10')).toMatchObject([{ kind: 'hard' }])
  // A latest build of 10 under a minimum of 1000 makes no sense, so the entry is ignored and can't
  // lift the gate either.
  published.latestBuild = 10
  phone.wait(6 * HOUR_MS)
  expect(await phone.open('10')).toMatchObject([{ kind: 'hard' }])
  expect(phone.onGateLifted).not.toHaveBeenCalled()

  published.minSupportedBuild = 10
  phone.wait(6 * HOUR_MS)
  // The entry is valid now and asks nothing of build 10. The stored gate was shown before the
  // answer came, so this start still has its hard notice; `onGateLifted` takes it back, and the
  // next start shows none.
  expect(await phone.open('10')).toMatchObject([{ kind: 'hard' }])
  expect(phone.onGateLifted).toHaveBeenCalledOnce()
  expect(await phone.open('10')).toEqual([])
  expect([...phone.stored.keys()]).toEqual(['tavik.native-update.last-checked-at'])
})

test('where only the latest app is supported, it is told of nothing', async () => {
  // The minimum itself is supported: 14 is gated, while 15 is neither below the minimum nor below
  // the latest.
  const published = { latestBuild: 15, minSupportedBuild: 15 }
  expect(await startPhone(published).open('14')).toMatchObject([{ kind: 'hard' }])
  expect(await startPhone(published).open('15')).toEqual([])
})

test('a newer app is suggested once for each of its builds', async () => {
  // The plain `http:` address is left out of the notice, unlike the `https:` one in the first
  // test.
  const published = { latestBuild: 15, minSupportedBuild: 0, apkUrl: 'http://a.example/b.apk' }
  const phone = startPhone(published)
  expect(await phone.open('14')).toMatchObject([{ kind: 'soft', upgradeUrl: undefined }])
  phone.wait(6 * HOUR_MS)
  expect(await phone.open('14')).toEqual([])
  // The note that a build was suggested is kept under that build's number, so 16 is suggested
  // although 15 already was.
  published.latestBuild = 16
  phone.wait(6 * HOUR_MS)
  expect(await phone.open('14')).toHaveLength(1)
})

/**
 * Would be valid in a record for a minimum of 12, the one the stored key names below; each row
 * spoils one part.
 */
const gateNotice = { kind: 'hard', platform: 'android', currentBuild: 9, latestBuild: 15 }

test.each([
  { name: 'another minimum', record: { minSupportedBuild: 13, notice: gateNotice } },
  {
    name: 'another platform',
    record: { minSupportedBuild: 12, notice: { ...gateNotice, platform: 'ios' } },
  },
  { name: 'no notice', record: { minSupportedBuild: 12 } },
])('a stored gate with $name is forgotten, and the check goes on', async ({ record }) => {
  // The manifest asks nothing of build 10, so a notice could only come from the stored gate.
  const phone = startPhone({ latestBuild: 5, minSupportedBuild: 5 })
  phone.stored.set('tavik.native-update.hard-gate.current.android', '12')
  phone.stored.set('tavik.native-update.hard-gate.android.12', JSON.stringify(record))
  expect(await phone.open('10')).toEqual([])
  expect(phone.requestManifest).toHaveBeenCalledOnce()
  expect([...phone.stored.keys()]).toEqual(['tavik.native-update.last-checked-at'])
})

test('senseless builds are ignored, and a plain browser never asks', async () => {
  // Taken at its word, a minimum of 6 would gate build 1; as it lies above the latest build of 5,
  // the entry is dropped.
  expect(await startPhone({ latestBuild: 5, minSupportedBuild: 6 }).open('1')).toEqual([])
  expect(await startPhone({ latestBuild: 0, minSupportedBuild: 0 }).open('0')).toEqual([])
  // The platform is neither Android nor iOS, so the check ends before the request, although build
  // 1 is below the minimum of 5.
  const browser = startPhone({ latestBuild: 5, minSupportedBuild: 5 }, 'web')
  expect(await browser.open('1')).toEqual([])
  expect(browser.requestManifest).not.toHaveBeenCalled()
})

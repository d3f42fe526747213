/*
 * Serves made-up update manifests to the app and checks how it reacts to a newer native build or
 * to newer web pages. publish answers the manifest request inside the browser and counts the
 * requests, while PhoneShell starts the app, with a chosen build number where it matters.
 * Reopening the shell stands for another start of the app, so what an earlier start stored still
 * has its effect. Only the signed web manifest comes from the real test backend, because its
 * signature can't be made up here.
 */
import { expect, type Page, test } from '@playwright/test'
import { PhoneShell } from './pages/PhoneShell.ts'

const backend = process.env.TAVIK_BACKEND_URL
const anyOrigin = { 'access-control-allow-origin': '*' }
const publishedApp = {
  latestBuild: 120,
  minSupportedBuild: 100,
  latestVersionName: '2.4.0',
  releaseNotes: '聊天更顺手，报告读得更清楚。\n修复了部分机型上的闪退。',
  apkUrl: 'https://tavik.example/app.apk',
}

/** Answers a manifest and counts how often it was asked for. */
async function publish(page: Page, file: string, manifest: () => object) {
  // Returned as an object, so the caller sees the count go on rising. The manifest is a function
  // for a similar reason: it is called at each request, and a test can change the answer between
  // two starts.
  const asked = { times: 0 }
  await page.route(`**/app/manifests/${file}`, route => {
    asked.times += 1
    return route.fulfill({ json: manifest(), headers: anyOrigin })
  })
  return asked
}

test('an app that is too old stays shut until it is updated', async ({ page }) => {
  const asked = await publish(page, 'native-manifest.json', () => ({ android: publishedApp }))
  const shell = new PhoneShell(page)
  const gate = page.getByTestId('native-update.gate')
  // Build 90 is below the minSupportedBuild of 100, so the gate closes.
  await shell.open('/', 90)
  await expect(gate).toContainText('版本 2.4.0')
  await page.getByTestId('native-update.upgrade').tap()
  await expect.poll(() => shell.callsOf('Browser.open')).toEqual([{ url: publishedApp.apkUrl }])
  await shell.pressBack()
  await expect(page.getByText('再按一次退出塔维')).toBeVisible()

  // 99 is still one too low. The count stays at 1, so the gate stands on what the first start
  // stored and not on a second request.
  await shell.open('/', 99)
  await expect(gate).toBeVisible()
  expect(asked.times).toBe(1)

  // The limit itself is allowed: 100 is not below 100, so the stored gate is removed.
  await shell.open('/', 100)
  await expect
    .poll(() => shell.callsOf('Preferences.remove'))
    .toContainEqual({ key: 'tavik.native-update.hard-gate.android.100' })
  await expect(gate).toBeHidden()
})

test('an app that was shut by mistake opens with the corrected manifest', async ({ page }) => {
  // With a minimum of 1000 even build 120 is shut out; the corrected manifest asks for 100 and
  // lets it in.
  let published = { latestBuild: 1000, minSupportedBuild: 1000 }
  await publish(page, 'native-manifest.json', () => ({ android: published }))
  const shell = new PhoneShell(page)
  const gate = page.getByTestId('native-update.gate')
  await shell.open('/', 120)
  await expect(gate).toBeVisible()

  published = publishedApp
  // Seven hours on, the app asks for the manifest again; a restart without any time between, as in
  // the test above, makes no new request.
  await page.clock.setFixedTime(Date.now() + 7 * 60 * 60 * 1000)
  // Starts listening before the app opens, since an answer that came earlier would be missed.
  const answer = page.waitForResponse(/native-manifest/)
  await shell.open('/', 120)
  await answer
  await expect(gate).toBeHidden()
})

test('a newer app is suggested once', async ({ page }) => {
  // JSON leaves out a key whose value is undefined, so this manifest has no apkUrl at all.
  await publish(page, 'native-manifest.json', () => ({ android: { ...publishedApp, apkUrl: undefined } }))
  const shell = new PhoneShell(page)
  const banner = page.getByTestId('native-update.banner')
  await shell.open('/')
  await expect(banner).toHaveText('检测到新版本')
  await page.getByTestId('native-update.dismiss').tap()
  await expect(banner).toBeHidden()

  await page.clock.setFixedTime(Date.now() + 7 * 60 * 60 * 1000)
  const answer = page.waitForResponse(/native-manifest/)
  await shell.open('/')
  await answer
  // A hidden banner proves nothing until the app has had its chance to show it. Waiting for the
  // lookup of the stored prompt makes sure that the decision was due.
  await expect.poll(async () => (await shell.callsOf('Preferences.get'))[0]?.key).toContain('soft-prompted')
  await expect(banner).toBeHidden()
})

/** The backend offers its signed pages for this one look only: other tests run beside. */
async function signedManifest() {
  const offer = (value: string) =>
    fetch(`${backend}/test/switch`, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ name: 'update', value }),
    })
  // The order matters: the offer must be on while the manifest is fetched, and off again at once,
  // because the switch acts on the whole backend.
  await offer('web')
  const answer = await fetch(`${backend}/app/manifests/web-manifest-android.json`)
  await offer('off')
  return answer.json()
}

test('signed pages load at the next start; a forged manifest changes nothing', async ({ page }) => {
  const signed = await signedManifest()
  // Raising the sequence after signing makes the manifest look newer while its signature no longer
  // fits its content.
  let manifest = { ...signed, releaseSequence: signed.releaseSequence + 1 }
  const asked = await publish(page, 'web-manifest-android.json', () => manifest)
  const shell = new PhoneShell(page)
  await shell.open('/')
  await expect.poll(() => asked.times).toBe(1)
  // Time enough for a download to begin.
  await page.waitForTimeout(500)
  expect(await shell.callsOf('CapacitorUpdater.download')).toEqual([])

  manifest = signed
  // Takes two starts: this one downloads the pages and sets them as the next bundle, and the one
  // after it runs them.
  await shell.open('/')
  await expect.poll(async () => (await shell.phone()).nextBundle?.version).toBe(signed.version)
  await shell.open('/')
  await expect.poll(async () => (await shell.phone()).bundle.version).toBe(signed.version)
})

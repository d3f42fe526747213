/*
 * Opens finished name reports, saves their poster, and reads the code back out of the picture to
 * see where it leads. `signIn` supplies the account, `openReport` finds an unlocked report by its
 * skill, and `savePoster` returns the suggested file name with the bytes for `scan`. The remaining
 * cases are an invite code that fails to load and a share sheet that is closed.
 */
import { readFile } from 'node:fs/promises'
import { expect, type Page, test } from '@playwright/test'
import { SampleAccount } from './pages/SampleAccount.ts'
import { POSTER_CODE, scanCode } from './pages/scanCode.ts'

async function signIn(page: Page) {
  const account = new SampleAccount(`133${String(Math.random()).slice(2, 10)}`)
  await account.reset('furnished')
  await account.signIn(page)
  return account
}

async function openReport(page: Page, account: SampleAccount, more = '') {
  const reports = await account.reports()
  // Locked reports are passed over, as the poster is made from one that can be read.
  const report = reports.find(({ skillName, locked }) => skillName === 'skill.ceming' && !locked)
  await page.goto(`/ceming?artifactId=${report?.artifactId}${more}`)
}

async function savePoster(page: Page) {
  // The wait is set up before the tap, so that a quick download can't slip by.
  const download = page.waitForEvent('download')
  await page.getByTestId('ceming.share-bar.generate').tap()
  const file = await download
  return { name: file.suggestedFilename(), picture: await readFile(await file.path()) }
}

const scan = (page: Page, picture: Buffer) => scanCode(page, picture, POSTER_CODE)

test('from the list to the report of a name, and to a poster that invites whoever scans it', async ({
  page,
  baseURL,
}) => {
  await signIn(page)
  await page.goto('/profile/reports')
  await page
    .getByTestId('report-list.row-open')
    .filter({ hasText: '周砚' })
    .filter({ hasText: '解名报告' })
    .tap()
  // An array compares the number and the order of the headings too, so an added or missing section
  // fails as well.
  await expect(page.getByTestId('name-report').getByRole('heading')).toHaveText([
    '解名报告',
    /^卦 象/,
    '名 字 字 义',
    /^性 格/,
    /^当 下 运 势/,
    '点 拨',
  ])
  const { name, picture } = await savePoster(page)
  expect(name).toBe('塔维解名-周砚-人间嘴替.png')
  await expect(page.getByText('已保存分享图')).toBeVisible()
  expect(await scan(page, picture)).toBe(new URL('/login?inviteCode=QIYAN8', baseURL).href)
})

test('on a phone the code leads to the public address', async ({ page }) => {
  // With `shell=100` in the address, the code has to name the backend's public address instead of
  // the one the page was loaded from.
  await openReport(page, await signIn(page), '&shell=100')
  const { picture } = await savePoster(page)
  expect(await scan(page, picture)).toContain(`${process.env.TAVIK_BACKEND_URL}/login?inviteCode=`)
})

test('a poster without its code says so, and the next one has it', async ({ page }) => {
  const account = await signIn(page)
  // Both failures have to be used up by the time the first poster is done, because the second is
  // expected to carry its code.
  await account.trouble({ name: 'fail', path: '/me/invite-code', status: 500, times: 2 })
  await openReport(page, account)
  const { picture } = await savePoster(page)
  await expect(page.getByText('已生成 · 邀请码加载失败，重试可补二维码')).toBeVisible()
  expect(await scan(page, picture)).toBeUndefined()
  expect(await scan(page, (await savePoster(page)).picture)).toContain('/login?inviteCode=')
})

test('who closes the share sheet is told nothing', async ({ page }) => {
  // The script runs before those of the page, so the app finds these replacements from the start.
  await page.addInitScript(() => {
    navigator.canShare = () => true
    navigator.share = async () => {
      document.title = 'closed'
      // `AbortError` is what a browser reports when the user dismisses the share sheet. The title
      // set before it tells the test that this point was reached.
      throw new DOMException('closed', 'AbortError')
    }
  })
  await openReport(page, await signIn(page))
  const button = page.getByTestId('ceming.share-bar.generate')
  await button.tap()
  await expect(page).toHaveTitle('closed')
  await expect(button).toHaveText('生成画卷')
  await expect(page.getByText(/已分享|生成失败/)).toHaveCount(0)
})

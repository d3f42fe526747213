/*
 * Checks the report on chosen dates and how it is cast anew once the user's birth is known. Each
 * test signs in to a freshly reset account; two of them go through openJourney, then fixBirth, and
 * follow the recast from there. The others reach a report from the list.
 */
import { expect, type Page, test } from '@playwright/test'
import { SampleAccount } from './pages/SampleAccount.ts'

async function signIn(page: Page) {
  const account = new SampleAccount(`133${String(Math.random()).slice(2, 10)}`)
  await account.reset('furnished')
  await account.signIn(page)
  return account
}

/** The report of a journey, which was written without the user's birth, as the list opens it. */
async function openJourney(page: Page) {
  const account = await signIn(page)
  const reports = await account.reports()
  const dates = reports.filter(({ skillName, locked }) => skillName === 'skill.zeshi' && !locked)
  // The third unlocked date report is the journey. The check below catches a wrong or missing one,
  // since the order comes from the sample data.
  await page.goto(`/zeshi?artifactId=${dates[2]?.artifactId}`)
  await expect(page.getByText(/^出行 · .* · 按通书$/)).toBeVisible()
  return account
}

async function fixBirth(page: Page) {
  await page.getByText('补全生辰，看这天和你四柱的关系 ›').first().tap()
  // Waits for the birth page, so that callers can save or go back straight after.
  await expect(page).toHaveTitle('生辰')
}
/**
 * Leaves out hidden elements with the same words, which would otherwise make a locator match
 * several and fail.
 */
const seen = (page: Page, text: string | RegExp) => page.getByText(text).filter({ visible: true })

test('from the list a date report opens with its days and hours', async ({ page }) => {
  await signIn(page)
  await page.goto('/profile/reports')
  await page.getByTestId('report-list.row-open').filter({ hasText: '择时报告' }).first().tap()
  for (const title of ['所择之事', '圈出的日子与吉时', '你问的那天', '这几天建议避开', '老师说']) {
    await expect(page.getByRole('heading', { name: title })).toBeVisible()
  }
})

test('whoever completes their birth data gets new days at once, and the words to them soon after', async ({
  page,
}) => {
  await openJourney(page)
  const before = page.url()
  await fixBirth(page)
  await seen(page, '保 存').tap()
  await expect(seen(page, /^出行 · .* · 属马$/)).toBeVisible()
  await expect(seen(page, '老师正在重写…')).toBeVisible()
  await expect(seen(page, '择时报告已重写')).toBeVisible()
  await expect(seen(page, '这几天都避开了与你属相相冲的日子。')).toBeVisible()
  expect(page.url()).not.toBe(before)
  // The rewritten report has an address of its own; loading it afresh shows that it doesn't depend
  // on what the page still held.
  await page.reload()
  await expect(seen(page, /^出行 · .* · 属马$/)).toBeVisible()
})

test('a cast that fails is told once, leaves the report, and can be tried again', async ({ page }) => {
  const account = await openJourney(page)
  // Each trouble strikes once. A 500 is told as a failure, while a lost answer is told as a report
  // that may still appear, and the third try goes through.
  await account.trouble({ name: 'fail', path: '/zeshi/recast', status: 500, times: 1 })
  await fixBirth(page)
  // Going back without saving is enough to ask for the new cast.
  await page.goBack()
  await expect(page.getByText('服务暂时不可用，请稍后再试', { exact: true })).toBeVisible()
  await account.trouble({ name: 'loseAnswer', path: '/zeshi/recast', times: 1 })
  await fixBirth(page)
  await page.goBack()
  await expect(page.getByText('没收到答复，新报告可能稍后出现在「所有报告」里')).toBeVisible()
  await fixBirth(page)
  await page.goBack()
  await expect(seen(page, /^出行 · .* · 属马$/)).toBeVisible()
})

test('where no day fits, the chat looks further ahead', async ({ page }) => {
  await signIn(page)
  await page.goto('/profile/reports')
  // The second date report in the list is the one in which no day fits.
  await page.getByTestId('report-list.row-open').filter({ hasText: '择时报告' }).nth(1).tap()
  await expect(page.getByRole('heading', { name: '这一段，缓一缓' })).toBeVisible()
  await page.getByText('扩大时间窗再看').tap()
  await expect(page.getByTestId('chat.header.title')).toHaveText('家里的事')
})

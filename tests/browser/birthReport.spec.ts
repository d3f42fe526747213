/*
 * Checks the birth report from opening to saving, its stillness while scrolling, and its writing
 * when the page is reloaded or the server fails. Each test resets an account of its own before
 * signing in, so none depends on what another left behind. Slowness and failures are set up on the
 * account before the page that starts the writing is opened.
 */
import { expect, test } from '@playwright/test'
import { SampleAccount } from './pages/SampleAccount.ts'

const WRITING = '/v1/me/mingshu/reports'

async function openedAccount(phone: string) {
  const account = new SampleAccount(phone)
  await account.reset('furnished')
  return account
}

test('from the list the report opens in plain words, then as a scholar reads it, and is saved', async ({
  page,
}) => {
  const account = await openedAccount('13900000150')
  await account.signIn(page)
  await page.goto('/profile/reports')
  await page.getByTestId('report-list.row-open').filter({ hasText: '生辰报告' }).first().tap()
  await expect(page.getByText('东方人格画像')).toBeVisible()
  // This line marks the top of the plain report; seeing it in the viewport shows that the view
  // opens there, and does so again after the switch back.
  const top = page.getByText(/^公历 \d/)
  await expect(top).toBeInViewport()

  await page.getByText('查看完整专业解读 →').tap()
  await expect(page.getByText('栖岩生辰报告')).toBeInViewport()
  await expect(page.getByText('东方人格画像')).toHaveCount(0)

  await page.getByTestId('report.fab.toggle').tap()
  // The wait is set up before the tap, so that a quick download is not missed.
  const download = page.context().waitForEvent('download')
  await page.getByTestId('report.fab.download').tap()
  expect((await download).suggestedFilename()).toBe('生辰报告.pdf')

  await page.getByTestId('mingshu-view-lite').tap()
  await expect(top).toBeInViewport()
})

test('scrolling redraws nothing of the report', async ({ page }) => {
  const account = await openedAccount('13900000153')
  await account.signIn(page)
  await page.goto('/mingshu')
  await page.getByTestId('mingshu-view-pro').tap()
  await expect(page.getByText('栖岩生辰报告')).toBeVisible()
  const changes = await page.evaluate(async () => {
    const report = document.querySelector('.ms-rich')
    const scroller = report?.closest('[data-page-key]')
    // A text instead of a number makes the final check fail with its reason; a count of 0 would
    // pass without any report.
    if (!report || !scroller) return 'no report'
    let count = 0
    new MutationObserver(records => {
      count += records.length
    }).observe(report, { subtree: true, childList: true, attributes: true, characterData: true })
    for (let top = 0; top < scroller.scrollHeight; top += 400) {
      scroller.scrollTo({ top })
      // Waiting for a frame lets the page react to each step of 400 px before the next one, so
      // that its redraws are counted.
      await new Promise(requestAnimationFrame)
    }
    return count
  })
  expect(changes).toBe(0)
})

test('a report is written once for a person who has none, though the page is loaded again meanwhile', async ({
  page,
}) => {
  const account = await openedAccount('13900000151')
  const writings = async () => (await account.saves()).filter(({ path }) => path === WRITING).length
  // Three seconds keep the writing under way long enough for the reload to fall into it.
  await account.trouble({ name: 'slow', path: WRITING, ms: 3000 })
  await account.signIn(page)
  await page.goto('/mingshu?subjectId=subject-child')
  // Accepts 100 to 199 seconds, as the estimate runs down while the test looks.
  await expect(page.getByText(/^预计还需约 1\d\d 秒$/)).toBeVisible()
  await page.reload()
  await expect(page.getByText(/^预计还需约 1\d\d 秒$/)).toBeVisible()
  await expect(page.getByText('东方人格画像')).toBeVisible()
  // The address now names the finished report instead of the person, so the next reload opens that
  // one.
  await expect(page).toHaveURL(/\/mingshu\?artifactId=/)
  await page.reload()
  await expect(page.getByText('东方人格画像')).toBeVisible()
  // Counted last, so that a second writing set off by either reload would show.
  expect(await writings()).toBe(1)
})

test('a report that fails to be written says so and is tried again', async ({ page }) => {
  const account = await openedAccount('13900000152')
  // Fails only once, so that the retry below gets through.
  await account.trouble({ name: 'fail', path: WRITING, status: 500, times: 1 })
  await account.signIn(page)
  await page.goto('/mingshu?subjectId=subject-child')
  await expect(page.getByText('服务暂时不可用，')).toBeVisible()
  await page.getByText('重试').tap()
  await expect(page.getByText('东方人格画像')).toBeVisible()
})

/*
 * Checks the list of sent gifts with their receipts, and the list of how report cards were used.
 * Each test signs in to a freshly reset account whose sample data gives the numbers expected here.
 * Lists are narrowed by tabs, and rows lead to a receipt or a report.
 */
import { expect, type Page, test } from '@playwright/test'
import { SampleAccount } from './pages/SampleAccount.ts'

/**
 * A page beneath the current one may hold the same test ids, so only visible elements count.
 */
const part = (page: Page, id: string) => page.getByTestId(id).filter({ visible: true })

async function signIn(page: Page) {
  const account = new SampleAccount(`134${String(Math.random()).slice(2, 10)}`)
  await account.reset('furnished')
  await account.signIn(page)
  return account
}

test('gifts are found by what became of them, each with its receipt', async ({ page }) => {
  await signIn(page)
  await page.goto('/pages/report-cards/gift/sent/index')
  const count = part(page, 'gift.sent-count')
  await expect(count).toHaveText('共 7 份 · 1 份待领取')
  await part(page, 'gift.sent-tab.claimed').tap()
  // Both numbers follow the chosen tab: among the two claimed gifts none is waiting, though one is
  // among all seven.
  await expect(count).toHaveText('共 2 份 · 0 份待领取')
  await part(page, 'gift.sent-tab.returned').tap()
  await expect(count).toHaveText('共 3 份 · 0 份待领取')

  await part(page, 'gift.sent-tab.pending').tap()
  await part(page, 'gift.sent-resend.gift-pending_claim').tap()
  // In a browser, sending again only points to the mini program.
  await expect(page.getByText('赠送报告卡请在微信小程序里使用')).toBeVisible()
  await part(page, 'gift.sent-row-open.gift-pending_claim').tap()
  await expect(part(page, 'gift-detail.status-label')).toHaveText('待领取')
  // The time left runs down during the test, so 14 and 15 hours both pass.
  await expect(part(page, 'gift-detail.time')).toHaveText(/^剩 1[45] 时 \d\d 分$/)
  await page.getByRole('button', { name: '返回' }).last().tap()
  // Coming back from the receipt must keep the tab that was chosen before.
  await expect(part(page, 'gift.sent-tab.pending')).toHaveAttribute('aria-selected', 'true')
})

test('a gift of someone else isn’t shown; from a receipt of one’s own the way leads to all gifts', async ({
  page,
}) => {
  const account = await signIn(page)
  await page.goto('/pages/report-cards/gift/detail/index?giftId=gift-unknown')
  await expect(part(page, 'gift-detail.not-found')).toBeVisible()

  // Set before the page is opened, so that the receipt fails to load and offers a retry.
  await account.trouble({ name: 'fail', path: '/report-card-gifts/', status: 500, times: 2 })
  await page.goto('/pages/report-cards/gift/detail/index?giftId=gift-settled')
  await page.getByText('重试').tap()
  await expect(part(page, 'gift-detail.status-label')).toHaveText('已被「沈知微」领取')
  await page.getByRole('button', { name: '返回' }).tap()
  // The receipt was opened by its address and not from the list, yet its back button leads there.
  await expect(part(page, 'gift.sent-count')).toBeVisible()
  await expect(page).toHaveURL(/gift\/sent/)
})

test('the use of cards is read to its end, and each report opens', async ({ page }) => {
  await signIn(page)
  await page.goto('/pages/report-cards/index')
  await part(page, 'report-cards.usage-entry').tap()
  const rows = part(page, 'report-cards.usage-row')
  await expect(rows).toHaveCount(20)
  await rows.last().scrollIntoViewIfNeeded()
  // Scrolling to the last row loads the next page, which adds two rows to the first 20 and ends
  // the list.
  await expect(rows).toHaveCount(22)
  await expect(page.getByText('没有更多了')).toBeVisible()
  await part(page, 'report-cards.usage-tab.hepan').tap()
  await expect(rows).toHaveCount(2)
  await rows.first().tap()
  await expect(page).toHaveURL(/hepan/)
})

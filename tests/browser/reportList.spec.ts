/*
 * Tests the paged list of reports on a sample account with 28 of them, 20 on the first page.
 * openList waits for those 20 rows, so a test can set up its trouble before scrollToEnd makes the
 * list ask for the second page. The tests then fail or delay that request, or the use of a card,
 * and count the rows.
 */
import { expect, type Page, test } from '@playwright/test'
import { SampleAccount } from './pages/SampleAccount.ts'

async function openList(page: Page) {
  const account = new SampleAccount(`133${String(Math.random()).slice(2, 10)}`)
  await account.reset('furnished')
  await account.signIn(page)
  await page.goto('/profile/reports')
  await expect(rows(page)).toHaveCount(20)
  return account
}

async function scrollToEnd(page: Page) {
  await rows(page).last().scrollIntoViewIfNeeded()
  // Wheel events go to whatever lies under the pointer, so it is moved over the list first.
  await page.mouse.move(180, 500)
  await page.mouse.wheel(0, 400)
}

/**
 * Matches open and locked rows alike. A list that is hidden behind another page doesn't count, so
 * zero rows means that the list was left.
 */
const rows = (page: Page) => page.getByTestId(/^report-list\.row/).filter({ visible: true })
const lockedRows = (page: Page) => page.getByTestId('report-list.row-locked').filter({ visible: true })

test('the list goes on to its end; a page that fails keeps the rows and waits for a tap', async ({
  page,
}) => {
  const account = await openList(page)
  await account.trouble({ name: 'fail', path: '/me/reports', status: 500, times: 2 })
  await scrollToEnd(page)
  const retry = page.getByRole('button', { name: '加载失败 · 点击重试' })
  await expect(retry).toBeVisible()
  await expect(rows(page)).toHaveCount(20)

  await retry.tap()
  await expect(page.getByText('没有更多了')).toBeVisible()
  await expect(rows(page)).toHaveCount(28)
})

test('whoever reads a report while the list still loads finds all of it afterwards', async ({ page }) => {
  const account = await openList(page)
  await account.trouble({ name: 'slow', path: '/me/reports', ms: 3000, times: 1 })
  // The request is awaited from before the scroll until it is sent, so the report is surely opened
  // during the 3000 ms in which page 2 is under way.
  const nextPage = page.waitForRequest(/\/me\/reports\?page=2/)
  await scrollToEnd(page)
  await nextPage
  await page.getByTestId('report-list.row-open').last().tap()
  await expect(rows(page)).toHaveCount(0)
  await page.goBack()
  await expect(page.getByText('没有更多了')).toBeVisible()
  await expect(rows(page)).toHaveCount(28)
})

test('a locked report opens with one card, whatever else is tapped meanwhile', async ({ page }) => {
  const account = await openList(page)
  await account.trouble({ name: 'slow', path: '/report-cards/consume', ms: 800 })
  const hexagram = lockedRows(page).filter({ hasText: '栖岩解象报告' })
  await hexagram.tap()
  // Consuming takes 800 ms, so this tap on another locked row falls into the unlocking of the
  // first.
  await lockedRows(page).first().tap()
  await expect(page.getByText('和知微的误会，什么时候能解开？', { exact: true })).toBeVisible()
  // A single save means that the second tap used no card.
  expect(await account.saves()).toHaveLength(1)

  await page.goBack()
  await expect(hexagram).toHaveCount(0)
  await expect(page.getByText('5 份待解锁')).toBeVisible()
})

/*
 * Opens the first match report in the list of a furnished account and checks that four of its
 * headings are visible, so a section that doesn't render is missed by name.
 */
import { expect, test } from '@playwright/test'
import { SampleAccount } from './pages/SampleAccount.ts'

test('from the list a match opens with both charts, its angles and the advice', async ({ page }) => {
  const account = new SampleAccount(`133${String(Math.random()).slice(2, 10)}`)
  await account.reset('furnished')
  await account.signIn(page)
  await page.goto('/profile/reports')
  await page.getByTestId('report-list.row-open').filter({ hasText: '合盘报告' }).first().tap()
  for (const title of ['两张盘', '五角总览', '说话投机', '趋避与希望']) {
    await expect(page.getByRole('heading', { name: title })).toBeVisible()
  }
})

/*
 * Enters the app by address alone: an unknown path ends at the not-found page, while a share link
 * becomes the report's address, its last segment as `t` beside the original query.
 */
import { expect, test } from '@playwright/test'

test('an unknown address says so and leads to the start of the app', async ({ page }) => {
  await page.goto('/profile/subject-picker')
  await expect(page).toHaveTitle('页面不存在')
  await expect(page).toHaveURL('/pages/404/index')
  await page.getByText('回首页').click()
  await expect(page.getByText('页面不存在')).toBeHidden()
  await expect(page).not.toHaveTitle('页面不存在')
})

test('a share link opens the shared report', async ({ page }) => {
  await page.goto('/share/AbC%20d?view=lite')
  await expect(page).toHaveTitle('朋友分享')
  await expect(page).toHaveURL('/shared-report?t=AbC%20d&view=lite')
})

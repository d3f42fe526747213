/*
 * Checks the orders, the app information with its contact page, and the way home from an unknown
 * address. Only the first test signs in, through SettingsPage; the others begin as a visitor,
 * since Playwright gives each test a fresh browser context.
 */
import { expect, test } from '@playwright/test'
import { SettingsPage } from './pages/SettingsPage.ts'

test('orders that fail to load come with another try', async ({ page }) => {
  const settings = await SettingsPage.open(page, '/contact')
  await settings.account.trouble({ name: 'fail', path: '/billing/history', status: 500 })
  await page.goto('/orders')
  await expect(settings.text('重试')).toBeVisible()
  // A failed load must not look like an account without orders.
  await expect(settings.text('暂无订单记录')).toHaveCount(0)
  await settings.account.trouble({ name: 'fail', path: '/billing/history', value: 'off' })
  await settings.text('重试').tap()
  await expect(page.getByTestId('orders.card')).toHaveCount(4)
})

test('orders need a login', async ({ page }) => {
  await page.goto('/orders')
  await expect(page).toHaveURL(/\/login$/)
})

test('a visitor reads about the app, copies the address and sees the code of the service account', async ({
  page,
  context,
}) => {
  // Reading the clipboard back below needs these permissions.
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await page.goto('/app-info')
  await expect(page.getByTestId('app-info.download-android')).toBeDisabled()
  await page.getByTestId('app-info.support-email').tap()
  await expect(page.getByText('已复制')).toBeVisible()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('support@tavik.example')

  await page.getByTestId('app-info.contact-link').tap()
  await page.getByText('微信服务号').tap()
  const code = page.getByTestId('contact.service-qr.image')
  // naturalWidth is 0 for an image that didn't load, so 200 shows that the code was really
  // received.
  await expect(code).toHaveJSProperty('naturalWidth', 200)
  await page.getByText('关闭', { exact: true }).tap()
  await expect(code).toHaveCount(0)

  // The page underneath can have a back button too, so only the visible one is tapped.
  await page.getByLabel('返回').filter({ visible: true }).tap()
  await expect(page.getByTestId('app-info.root')).toBeVisible()
})

test('an unknown address leads home', async ({ page }) => {
  await page.goto('/pages/nowhere/index')
  await page.getByText('回首页').tap()
  await expect(page).not.toHaveURL(/nowhere|404/)
})

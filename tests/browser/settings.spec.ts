/*
 * Covers the developer switch, signing out, and the settings page when the profile can't be
 * loaded. SettingsPage.open brings a sample account along, and its trouble decides whether the
 * profile answers.
 */
import { expect, test } from '@playwright/test'
import { SettingsPage } from './pages/SettingsPage.ts'
import { tapLogout } from './pages/tapLogout.ts'

test('five taps on the version turn the developer switch on for good, five more turn it off', async ({
  page,
}) => {
  const settings = await SettingsPage.open(page)
  // Four taps must change nothing; the fifth, sent separately, is the one that counts.
  await settings.tapVersion(4)
  await expect(settings.version).not.toContainText('调试已开')
  await settings.tapVersion(1)
  await expect(page.getByText('调试已解锁')).toBeVisible()
  // Only a switch that was stored survives the reload.
  await page.reload()
  await expect(settings.version).toContainText('调试已开')
  await settings.tapVersion(5)
  await expect(settings.version).not.toContainText('调试已开')
})

test('signing out asks first, and leaves nobody signed in', async ({ page }) => {
  const settings = await SettingsPage.open(page)
  await tapLogout(page)
  await settings.text('再想想').tap()
  await expect(settings.dialog).toHaveCount(0)
  await tapLogout(page)
  await settings.text('退出').tap()
  await expect(page).toHaveURL(/\/login$/)
  // Opening the settings again shows that the session is gone, not just the page: the visitor is
  // sent to the login, this time with a query in the address.
  await page.goto('/profile/settings')
  await expect(page).toHaveURL(/\/login\?/)
})

test('without the profile the other settings still work', async ({ page }) => {
  // Starting on the contact page lets the failure be in place before the settings load.
  const settings = await SettingsPage.open(page, '/contact')
  await settings.account.trouble({ name: 'fail', path: '/profile/overview', status: 500 })
  await page.goto('/profile/settings')
  await expect(settings.text('重试')).toBeVisible()
  await expect(page.getByTestId('settings.logout')).toBeVisible()

  await settings.account.trouble({ name: 'fail', path: '/profile/overview', value: 'off' })
  await settings.text('重试').tap()
  await expect(settings.text('4 位')).toBeVisible()
})

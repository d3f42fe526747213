import { expect, type Page } from '@playwright/test'

/** A development server adds rows above the button as soon as it has said what it is. A tap before that may miss. */
export async function tapLogout(page: Page) {
  await expect(page.getByTestId('settings.tool-debug-toggle')).toBeVisible()
  await page.getByTestId('settings.logout').tap()
}

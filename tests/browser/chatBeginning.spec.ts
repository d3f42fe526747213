import { expect, test } from '@playwright/test'
import { ChatComposer } from './pages/ChatComposer.ts'

test('a link starts its ritual once, also for whoever reloads', async ({ page }) => {
  const chat = await ChatComposer.open(page, '/chat?intent=ceming')
  const launch = chat.messages.filter({ hasText: '我想测个名字。' })
  await expect(launch).toHaveCount(1)
  await expect(page.getByTestId('ceming.fullscreen')).toBeVisible()
  await page.reload()
  await expect(page.getByTestId('ceming.fullscreen')).toBeVisible()
  await expect(launch).toHaveCount(1)
})

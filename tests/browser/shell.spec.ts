import { expect, test } from '@playwright/test'
import { PhoneShell } from './pages/PhoneShell.ts'

test('the back button closes pages; on the first one a second press soon after leaves the app', async ({
  page,
}) => {
  const shell = new PhoneShell(page)
  await shell.open('/legal')
  const list = page.getByText('点开任意一份，可查看完整条款。')
  await page.getByText('《隐私政策》').tap()
  await expect(list).toBeHidden()
  await shell.pressBack()
  await expect(list).toBeVisible()

  const exitHint = page.getByText('再按一次退出塔维')
  const pressAt = async (ms: number) => {
    await page.clock.setFixedTime(1_800_000_000_000 + ms)
    await shell.pressBack()
  }
  await pressAt(0)
  await expect(exitHint).toBeVisible()
  await pressAt(1801)
  expect(await shell.callsOf('App.exitApp')).toEqual([])
  await pressAt(3601)
  await expect(page.getByTestId('shell.closed')).toBeVisible()
})

test('the system bars take the colour of the paper', async ({ page }) => {
  const shell = new PhoneShell(page)
  await shell.open('/legal')
  await expect
    .poll(async () => (await shell.phone()).bars)
    .toMatchObject({ style: 'LIGHT', topEdgeColor: '#f5f6f5', bottomColor: '#f5f6f5' })
})

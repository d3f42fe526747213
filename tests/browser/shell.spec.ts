/*
 * Runs the web app inside an imitated phone shell and checks what the hardware back button and the
 * system bars do. PhoneShell opens pages, presses back and tells which native calls were made; the
 * tests compare that with what the page shows. Back is expected to undo the nearest thing first:
 * an open layer, then a page or an onboarding step, and at last the app itself.
 */
import { expect, test } from '@playwright/test'
import { ChatComposer } from './pages/ChatComposer.ts'
import { Onboarding } from './pages/Onboarding.ts'
import { PhoneShell } from './pages/PhoneShell.ts'
import { SampleAccount } from './pages/SampleAccount.ts'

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
  // Fixes the page's clock before the press, so the gap between presses is exact however slow the
  // run is. The presses come at 0, 1801 and 3601 ms. The second is 1801 ms after the first, too
  // late to leave, and counts as a new first press; the third follows it by 1800 ms, which is
  // still in time.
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

test('the back button first closes what is open on a page; a ritual goes on where it was left', async ({
  page,
}) => {
  const chat = await ChatComposer.signIn(page, 'furnished')
  const shell = new PhoneShell(page)
  await shell.open('/home')
  const layers = page.getByRole('dialog').filter({ visible: true })
  await page.getByTestId('home.menu').tap()
  await expect(layers).toHaveCount(1)
  await shell.pressBack()
  await expect(layers).toHaveCount(0)

  await page.getByRole('button', { name: '明途' }).tap()
  await chat.part('topbar.title-tap').tap()
  await expect(layers).toHaveCount(1)
  await shell.pressBack()
  await expect(layers).toHaveCount(0)
  await chat.toolsToggle.tap()
  await shell.pressBack()
  await expect(chat.toolsToggle).toHaveAttribute('aria-expanded', 'false')

  await chat.toolsToggle.tap()
  await chat.part('tool-action.liuyao').tap()
  await chat.part('liuyao.taboo-submit').tap()
  // The question is typed but not sent: the draft has to survive the way to the home page and
  // back.
  await chat.part('liuyao.question-input').fill('今年我能不')
  await shell.pressBack()
  await expect(page).toHaveTitle('首页')
  await page.getByRole('button', { name: '明途' }).tap()
  await expect(chat.part('liuyao.question-input')).toHaveValue('今年我能不')
})

test('the back button goes one step back in the onboarding', async ({ page }) => {
  // Eight random digits after the prefix make a new number for each run: 0.4821937562 gives
  // 13648219375.
  const account = new SampleAccount(`136${String(Math.random()).slice(2, 10)}`)
  await account.reset('new')
  await account.signIn(page)
  const shell = new PhoneShell(page)
  await shell.open('/pages/onboarding/index')
  const onboarding = new Onboarding(page)
  await onboarding.goTo('intro2')
  await shell.pressBack()
  await expect(onboarding.at('intro1')).toBeVisible()
})

test('the system bars take the colour of the paper', async ({ page }) => {
  const shell = new PhoneShell(page)
  await shell.open('/legal')
  // Polled, because the colours reach the shell some time after the page opens.
  await expect
    .poll(async () => (await shell.phone()).bars)
    .toMatchObject({ style: 'LIGHT', topEdgeColor: '#f5f6f5', bottomColor: '#f5f6f5' })
})

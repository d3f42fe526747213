/*
 * Follows an invite code from the account to the ways of passing it on: clipboard, link, QR
 * picture and name scroll. The pictures are checked by reading them, not by their looks: scanCode
 * takes a screenshot or a downloaded file and the square where the code lies, and the text must
 * equal the login link built on baseURL. The other tests cover a code and an earnings list that
 * fail at first, so the failure is switched off before the retry is tapped.
 */
import { readFile } from 'node:fs/promises'
import { expect, type Page, test } from '@playwright/test'
import { HomePage } from './pages/HomePage.ts'
import { POSTER_CODE, scanCode } from './pages/scanCode.ts'

// Copying writes to the clipboard and copied() reads it back, so both permissions are needed.
test.use({ permissions: ['clipboard-read', 'clipboard-write'] })

const part = (page: Page, id: string) => page.getByTestId(id).filter({ visible: true })
const copied = (page: Page) => page.evaluate(() => navigator.clipboard.readText())

async function download(page: Page, buttonId: string) {
  // The wait starts before the tap and is awaited after it. Started later, it could miss a
  // download that begins at once.
  const saving = page.waitForEvent('download')
  await part(page, buttonId).tap()
  const file = await saving
  return { name: file.suggestedFilename(), picture: await readFile(await file.path()) }
}

test('a friend is invited by code, by link and by a picture to scan', async ({ page, baseURL }) => {
  const home = await HomePage.open(page, 'furnished')
  await home.part('features.invite').tap()
  const link = new URL('/login?inviteCode=QIYAN8', baseURL).href
  await expect(home.text('被邀请人立得 3 万 积分')).toBeVisible()

  await part(page, 'chat.invite.copy-code').tap()
  await expect(home.text('邀请码已复制')).toBeVisible()
  expect(await copied(page)).toBe('QIYAN8')
  await part(page, 'chat.invite.copy-link').tap()
  await expect(home.text('链接已复制')).toBeVisible()
  expect(await copied(page)).toBe(link)

  // With the css scale one pixel of the picture is one CSS pixel on any screen density, so the
  // square of 212 below fits the code as it is shown.
  const shown = await part(page, 'chat.invite.qr').screenshot({ scale: 'css' })
  expect(await scanCode(page, shown, { x: 0, y: 0, size: 212 })).toBe(link)
  const { name, picture } = await download(page, 'chat.invite.save-album')
  expect(name).toBe('tavik-invite-qr.png')
  await expect(home.text('已保存到相册')).toBeVisible()
  // The saved file has its own size, hence 512 here and not the 212 of the screen.
  expect(await scanCode(page, picture, { x: 0, y: 0, size: 512 })).toBe(link)
})

test('an invite code that could not be had is asked for again', async ({ page }) => {
  const home = await HomePage.open(page, 'furnished', account =>
    account.trouble({ name: 'fail', path: '/me/invite-code', status: 500 }),
  )
  await page.goto('/invite')
  // Saving without a code must answer with a notice, as there is nothing yet to draw.
  await part(page, 'chat.invite.save-album').tap()
  await expect(home.text('请先生成邀请码')).toBeVisible()
  await home.account.trouble({ name: 'fail', path: '/me/invite-code', value: 'off' })
  await home.text('邀请码加载中,稍候重试').tap()
  await expect(home.text('QIYAN8')).toBeVisible()
})

test('earnings show a few at first, and lead to the rules', async ({ page }) => {
  const home = await HomePage.open(page, 'furnished', account =>
    account.trouble({ name: 'fail', path: '/referral/earnings', status: 500 }),
  )
  await page.goto('/invite')
  await part(page, 'chat.invite.to-earnings').tap()
  const retry = part(page, 'chat.invite.earnings.retry')
  await expect(retry).toBeVisible()
  await home.account.trouble({ name: 'fail', path: '/referral/earnings', value: 'off' })
  await retry.tap()

  const rows = part(page, 'chat.invite.earnings.row')
  await expect(rows).toHaveCount(5)
  // The list starts with five rows, and two taps reach all twelve. The end is then announced in
  // place of an offer of more.
  await part(page, 'chat.invite.earnings.more').tap()
  await part(page, 'chat.invite.earnings.more').tap()
  await expect(rows).toHaveCount(12)
  await expect(part(page, 'chat.invite.earnings.no-more')).toBeVisible()
  await part(page, 'chat.invite.to-rules').tap()
  await expect(part(page, 'chat.invite.rule')).toContainText('什么是邀请收益')
})

test('the name scroll carries the user’s own code, and is saved whole', async ({ page, baseURL }) => {
  const home = await HomePage.open(page, 'furnished')
  await home.part('features.name-scroll').tap()
  // The poster is ready once its source is a PNG data URL, so the download waits for that.
  await expect(part(page, 'ceming-scroll.poster')).toHaveAttribute('src', /^data:image\/png/)
  const { name, picture } = await download(page, 'ceming-scroll.share')
  expect(name).toBe('塔维名字画卷-林见山.png')
  await expect(home.text('已保存画卷')).toBeVisible()
  expect(await scanCode(page, picture, POSTER_CODE)).toBe(new URL('/login?inviteCode=QIYAN8', baseURL).href)
})

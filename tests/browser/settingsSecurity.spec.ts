/*
 * Tests password changes and the closing of an account, with wrong input, slow or lost answers and
 * refusals. Fields and buttons are found by the texts a user sees, while the account's saves and
 * deletionRequests show what reached the server. That lets the tests prove that something was not
 * sent, or not sent twice.
 */
import { expect, test } from '@playwright/test'
import { SettingsPage } from './pages/SettingsPage.ts'

const SECURITY = '/pages/profile/security/index'

test('a wrong current password keeps the form; the right one changes the password', async ({ page }) => {
  const settings = await SettingsPage.open(page, SECURITY)
  await settings.text('登录密码').tap()
  await settings.field('当前密码').fill('guess1234')
  await settings.field('新密码（8-20 位）').fill('mountain88')
  // One character short on purpose: the mismatch must be told while typing, before anything is
  // submitted.
  await settings.field('再输一次新密码').fill('mountain8')
  await expect(settings.text('两次输入不一致')).toBeVisible()
  await settings.field('再输一次新密码').fill('mountain88')
  await settings.text('确 认 修 改').tap()
  await expect(settings.text('当前密码不正确，请重新输入')).toBeVisible()

  await settings.field('当前密码').fill('tavik1234')
  await settings.text('确 认 修 改').tap()
  await expect(settings.text('密码已修改')).toBeVisible()
  await expect(settings.text('账号与安全')).toBeVisible()
  // toMatchObject also compares the length of an array, so exactly two saves were made: the wrong
  // password and the right one.
  expect(await settings.account.saves()).toMatchObject([
    { status: 400 },
    { status: 200, body: { currentPassword: 'tavik1234', newPassword: 'mountain88' } },
  ])
})

test('whoever hears nothing of their first password learns that it may be in force', async ({ page }) => {
  const settings = await SettingsPage.open(page, '/profile/password', 'new')
  await settings.field('新密码（8-20 位）').fill('mountain88')
  await settings.field('再输一次新密码').fill('mountain88')
  // When the answer is lost, the server may still have set the password, so the page can claim
  // neither success nor failure.
  await settings.account.trouble({ name: 'loseAnswer', path: '/v1/me/password', method: 'POST', times: 1 })
  await settings.text('设 置').tap()
  await expect(settings.text('没收到答复，新密码可能已生效')).toBeVisible()
  // As a password may exist now, the form has to ask for the current one on the next attempt.
  await expect(settings.field('当前密码')).toBeVisible()
})

test('what was typed stays when the page learns late that there is a password already', async ({ page }) => {
  const settings = await SettingsPage.open(page, '/contact')
  // For 1500 ms the page doesn't know whether a password exists, and the typing below falls into
  // that time. When the answer adds the field for the current password, it must not empty the
  // form.
  await settings.account.trouble({ name: 'slow', path: '/v1/me/password', ms: 1500 })
  await page.goto('/profile/password')
  await settings.field('新密码（8-20 位）').fill('mountain88')
  await expect(settings.text('设置登录密码')).toBeVisible()
  await expect(settings.field('当前密码')).toBeVisible()
  await expect(settings.text('修改登录密码')).toBeVisible()
  await expect(settings.field('新密码（8-20 位）')).toHaveValue('mountain88')
})

test('the account is closed with the right code only, and asked for once', async ({ page }) => {
  const settings = await SettingsPage.open(page, SECURITY)
  const code = page.getByTestId('security.deletion-code')
  // The delay of 300 ms keeps a request under way during the second click of each dblclick, which
  // could otherwise send it twice unnoticed.
  await settings.account.trouble({ name: 'slow', path: '/account/deletion', ms: 300 })
  await settings.text('注销账号').tap()
  await settings.text('确认注销').dblclick()
  // The letter is dropped, which leaves 1234: four digits, so the form asks for six and sends
  // nothing.
  await code.fill('12a34')
  await expect(code).toHaveValue('1234')
  await settings.text('确认').tap()
  await expect(settings.text('请输入6位验证码')).toBeVisible()

  await code.fill('000000')
  await settings.text('确认').tap()
  await expect(settings.text('验证码不正确或已过期')).toBeVisible()
  await expect(code).toHaveValue('000000')

  await code.fill('123456')
  await settings.text('确认').dblclick()
  await expect(page.getByText(/^已受理，\d+月\d+日生效，期间重新登录即可撤销$/)).toBeVisible()
  await expect(page).toHaveURL(/\/login$/)
  // Three requests in all: one for the code, one with the wrong code and one with the right one. A
  // duplicate from a double click would change the length and fail the match.
  expect(await settings.deletionRequests()).toMatchObject([
    { path: '/v1/me/account/deletion/otp' },
    { status: 400, body: { code: '000000' } },
    { status: 200, body: { code: '123456' } },
  ])
})

test('a refused deletion says why, then and later', async ({ page }) => {
  const refusal = { status: 'blocked', blockers: [{ message: '还有一笔订单在处理中' }] }
  // GET returns the earlier refusal as a status, and other methods are refused with 409. The
  // pattern ends at deletion, so the request for the code at deletion/otp still goes to the
  // server. The route is set before the page opens, because the page asks for the status on
  // loading.
  await page.route('**/v1/me/account/deletion', (route, request) =>
    route.fulfill({ status: request.method() === 'GET' ? 200 : 409, json: refusal }),
  )
  const settings = await SettingsPage.open(page, SECURITY)
  await expect(settings.text('上次注销未完成：还有一笔订单在处理中')).toBeVisible()
  await settings.text('注销账号').tap()
  await settings.text('确认注销').tap()
  await page.getByTestId('security.deletion-code').fill('123456')
  await settings.text('确认').tap()
  await expect(settings.text('还有一笔订单在处理中')).toBeVisible()
  await expect(settings.dialog).toHaveCount(0)
  // A refused deletion must close the dialog but not sign the user out.
  await expect(page).toHaveURL(SECURITY)
})

/*
 * Takes visitors through signing up, signing in and everything that can go wrong on the way, from
 * wrong codes to a broken line. LoginPage fills in the form and remembers what was sent, so the
 * tests can check requests as well as texts. SampleAccount arranges troubles for a phone number,
 * which is why they are set before the step that sends that number to the backend. Random numbers
 * keep the tests apart, as codes and tries would otherwise add up between them.
 */
import { expect, test } from '@playwright/test'
import { LoginPage } from './pages/LoginPage.ts'
import { SampleAccount } from './pages/SampleAccount.ts'

/** Every test is a person of its own. */
const newPhone = () => `136${String(Math.random()).slice(2, 10)}`
const FURNISHED_PHONE = '13800000001'

test('a new visitor signs up with a code and is welcomed', async ({ page }) => {
  const login = new LoginPage(page)
  const phone = newPhone()
  await page.goto('/')
  await expect(page).toHaveURL('/login')
  await expect(login.part('invite-grant-amount')).toHaveText('1 万')

  await login.requestCode(phone)
  await expect(page.getByText('验证码已发送')).toBeVisible()
  // The countdown may have lost a second before it is read.
  await expect(login.part('send-otp')).toHaveText(/^(60|59)s 后重发$/)
  await expect(login.code).toHaveValue('123456')

  await login.part('cta').tap()
  // Whoever turns the agreement down has agreed to nothing, so no code may have been sent for
  // checking.
  await login.part('agree-dismiss').tap()
  await expect(login.part('agree-confirm')).toBeHidden()
  expect(login.sentTo('/otp/verify')).toEqual([])

  await login.enter()
  await expect(page).toHaveTitle('新人引导')
  expect(login.sentTo('/otp/verify')).toEqual([{ phone, region: 'CN', otp: '123456', clientPlatform: 'h5' }])
})

test('a page behind the login is reached by password, also after a reload', async ({ page }) => {
  const login = new LoginPage(page)
  // The encoded ampersand is the point here. Decoded on the way through the login, a%26b would
  // turn into a&b, which is a value "a" and a second parameter.
  await page.goto('/profile/contacts?from=a%26b')
  await expect(page).toHaveTitle('登录')
  await login.signInWithPassword(FURNISHED_PHONE)
  await expect(page).toHaveURL('/profile/contacts?from=a%26b')
  await page.reload()
  await expect(page).toHaveTitle('亲朋好友')
})

test('a login page that was left open still works once a new release took its files away', async ({
  page,
}) => {
  const login = new LoginPage(page)
  // The clock has to be replaced before the page loads, or its timers would run on real time and
  // fastForward wouldn't reach them.
  await page.clock.install()
  await page.goto('/login')
  await expect(login.part('invite-grant-amount')).toBeVisible()
  // Listens before the clock moves, since the file is fetched during those ten seconds.
  const checks = page.waitForResponse(/loginChecks/)
  await page.clock.fastForward(10_000)
  // The whole file must have arrived before scripts begin to answer 404. The button below becomes
  // enabled because the checks are already in the page.
  await (await checks).finished()
  await page.route('**/*.js', route => route.fulfill({ status: 404 }))
  await login.phone.fill(newPhone())
  await login.code.fill('123456')
  await expect(login.part('cta')).toBeEnabled()
})

test('wrong codes are counted, and what was typed stays', async ({ page }) => {
  const login = new LoginPage(page)
  const phone = newPhone()
  await page.goto('/login')
  await login.phone.fill(phone)
  await login.code.fill('000000')
  await login.agree()
  await login.enter()
  await expect(page.getByText('验证码不正确，还可试 4 次。')).toBeVisible()
  await expect(login.phone).toHaveValue(phone)
  // The code stays as well, so that one wrong digit can be corrected without typing the rest
  // again.
  await expect(login.code).toHaveValue('000000')
})

/**
 * The first two causes come from the sending of codes itself; the third is a refusal with an error
 * code, which the page has to turn into its own words.
 */
const UNSENT_CODES = [
  { trouble: { name: 'otp', value: 'cooldown' }, text: '发送太频繁，请稍候再试。' },
  { trouble: { name: 'otp', value: 'smsDown' }, text: '短信发送失败，请稍后重试。' },
  {
    trouble: { name: 'fail', path: '/otp/send', status: 400, code: 'CHANNEL_INVALID_INVITE_CODE' },
    text: '邀请码无效或已失效。',
  },
]
for (const { trouble, text } of UNSENT_CODES) {
  test(`a code that isn’t sent says why: ${text}`, async ({ page }) => {
    const login = new LoginPage(page)
    const phone = newPhone()
    await new SampleAccount(phone).trouble(trouble)
    await page.goto('/login?inviteCode=ABCDEFGH12')
    await login.requestCode(phone)
    await expect(page.getByText(text)).toBeVisible()
    // A countdown would make the user wait for a code that was never sent, so the button must
    // offer sending again at once.
    await expect(login.part('send-otp')).toHaveText('获取验证码')
    await expect(login.part('send-otp')).toBeEnabled()
  })
}

test('an invitation shows its gift and can be declined', async ({ page }) => {
  const login = new LoginPage(page)
  await page.goto('/login?inviteCode=ABCDEFGH12')
  // 1 万 for signing up and 2 万 for the invitation make 3 万. Declining takes away the second part,
  // so the amount falls back to 1 万.
  await expect(login.part('invite-grant-amount')).toHaveText('3 万')
  await expect(login.part('cta')).toHaveText('注册领取')

  await login.part('invite-code-del').tap()
  await expect(login.part('del-confirm')).toContainText('删除后将放弃 2 万 邀请加赠')
  await login.part('del-confirm-yes').tap()
  await expect(login.part('invite-grant-amount')).toHaveText('1 万')
  await expect(login.part('invite-code-row')).toBeHidden()
  await expect(login.part('cta')).toHaveText('进 入')

  const phone = newPhone()
  await login.requestCode(phone)
  // The code is still sent after it was declined, together with referralOptOut, so the backend
  // learns of both the invitation and the refusal.
  await expect
    .poll(() => login.sentTo('/otp/send'))
    .toEqual([{ phone, region: 'CN', inviteCode: 'ABCDEFGH12', referralOptOut: true, clientPlatform: 'h5' }])
})

test('an invitation shows nothing but a code', async ({ page }) => {
  const login = new LoginPage(page)
  // Anyone can write a text into the link, so one that doesn't look like a code must not appear on
  // the page.
  await page.goto(`/login?inviteCode=${encodeURIComponent('中奖了，请加微信')}`)
  await expect(login.part('cta')).toHaveText('注册领取')
  await expect(login.part('invite-code-row')).toBeHidden()
})

test('a password works with any region, a code only where it can be sent', async ({ page }) => {
  const login = new LoginPage(page)
  await page.goto('/login')
  await login.part('switch-to-password').tap()
  await login.part('region-picker-trigger').tap()
  await page.getByPlaceholder('搜索国家或区号').fill('亚特兰蒂斯')
  await expect(page.getByText('没有找到这个国家或地区')).toBeVisible()
  // The beginning of a dialling code is enough: +85 finds +856.
  await page.getByPlaceholder('搜索国家或区号').fill('+85')
  await page.getByRole('button', { name: '老挝' }).tap()
  await expect(login.part('region-picker-trigger')).toHaveText('+856')

  await login.phone.fill('2023456789')
  await login.password.fill('whatever1')
  await login.enter()
  await expect(login.part('pwd-error')).toHaveText('登录失败，请检查手机号和密码，或使用验证码登录 / 注册。')
  // The hint leads to signing in by code, which changes the region back to +86. The number typed
  // for the other region is dropped with it.
  await login.part('otp-hint').getByRole('button').tap()
  await expect(login.part('region-picker-trigger')).toHaveText('+86')
  await expect(login.phone).toHaveValue('')
})

test('without an answer about regions no code is sent until a retry succeeds', async ({ page }) => {
  const login = new LoginPage(page)
  await page.route('**/v1/channel/config', route => route.abort())
  await page.goto('/login')
  await expect(login.part('sms-unavailable')).toContainText('短信服务暂不可用，请稍后重试')
  await expect(page.getByRole('heading', { name: '塔维' })).toBeVisible()
  // With the number filled in, the missing answer about regions is what keeps the button disabled.
  await login.phone.fill(newPhone())
  await expect(login.part('send-otp')).toBeDisabled()

  await page.unroute('**/v1/channel/config')
  // The answer is held back for half a second, long enough to see the retry button disabled in
  // between.
  await page.route('**/v1/channel/config', async route => {
    await page.waitForTimeout(500)
    await route.continue()
  })
  await login.part('sms-retry').tap()
  // What stands below it doesn't jump while the answer is on its way.
  await expect(login.part('sms-retry')).toBeDisabled()
  await expect(login.part('send-otp')).toBeEnabled()
})

test('on a slow line two taps are one request, and a broken one can be repeated', async ({
  page,
  context,
}) => {
  const login = new LoginPage(page)
  const phone = newPhone()
  const account = new SampleAccount(phone)
  await page.goto('/login')
  await login.phone.fill(phone)
  await login.code.fill('123456')
  await login.agree()

  // Offline the request fails, but it counts as sent. The form has to remain usable afterwards,
  // with number, code and agreement in place.
  await context.setOffline(true)
  await login.part('cta').tap()
  await expect(page.getByText('网络异常，请稍后重试。')).toBeVisible()
  await context.setOffline(false)

  await account.trouble({ name: 'slow', path: '/otp/verify', ms: 600 })
  // Both clicks happen in one go inside the page, before any answer can arrive. Two taps from
  // outside could be far enough apart to miss the case.
  await login.part('cta').evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await expect(page).toHaveTitle('新人引导')
  // One request from the offline try and one for the two clicks; a third would mean that the
  // double click got through.
  expect(login.sentTo('/otp/verify')).toHaveLength(2)
})

test('a document can be read to its end while a slow login finishes behind it', async ({ page }) => {
  const login = new LoginPage(page)
  const phone = newPhone()
  await new SampleAccount(phone).trouble({ name: 'slow', path: '/otp/verify', ms: 1000 })
  await page.goto('/login')
  await login.phone.fill(phone)
  await login.code.fill('123456')
  await login.agree()
  // Set up before the tap, as this response shows that the login has gone through while the
  // document is open.
  const profile = page.waitForResponse('**/v1/me/profile/overview')
  await login.part('cta').tap()
  await login.part('agree-row').getByText('《隐私政策》').tap()
  await (await profile).finished()
  // Until the reader goes back, the finished login must not pull the document away. Then it leads
  // on to the welcome, not to the login form.
  await page.getByRole('button', { name: '返回' }).tap()
  await expect(page).toHaveTitle('新人引导')
})

test('the documents open from the agreement, which stays unticked, and from a link', async ({ page }) => {
  const login = new LoginPage(page)
  await page.goto('/login')
  await login.phone.fill('138')
  await login.part('agree-row').getByText('《隐私政策》').tap()
  await expect(page.getByRole('heading', { name: '隐私政策' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).tap()
  // The half-typed number survives the visit to the document, and reading it doesn't count as
  // agreeing.
  await expect(login.phone).toHaveValue('138')
  await expect(login.agreement).not.toBeChecked()

  // An unknown name falls back to the user agreement instead of an empty page.
  await page.goto('/legal?doc=unknown')
  await expect(page.getByRole('heading', { name: '用户协议' })).toBeVisible()
  await page.getByRole('button', { name: '返回' }).tap()
  await expect(page).toHaveURL('/login')
})

/*
 * Takes new users through the onboarding and checks what is asked, what is kept and what is sent.
 * `start` signs in a freshly seeded account and opens an address; `startAtName` and `startUnsaved`
 * build on it, up to the last question and up to a profile that couldn't be saved. The later tests
 * open `/` again as a new start of the app, and compare the backend's list of saves with what was
 * entered here or told elsewhere meanwhile.
 */
import { expect, type Page, test } from '@playwright/test'
import { LoginPage } from './pages/LoginPage.ts'
import { Onboarding } from './pages/Onboarding.ts'
import { SampleAccount } from './pages/SampleAccount.ts'

/**
 * An address in an older form, with a target of the same kind. The first test expects both to be
 * understood and to end at the contacts.
 */
const FROM_AN_OLD_LINK = '/pages/onboarding-gender/index?redirect=/pages/profile/contacts/index'

async function start(page: Page, address = '/pages/onboarding/index', seed: 'new' | 'plain' = 'new') {
  // The backend lists a number's calls for as long as it runs.
  const account = new SampleAccount(`136${String(Math.random()).slice(2, 10)}`)
  await account.reset(seed)
  await account.signIn(page)
  await page.goto(address)
  return { account, onboarding: new Onboarding(page) }
}

/** Everything is told but the name. */
async function startAtName(page: Page) {
  const started = await start(page)
  await started.onboarding.goTo('name')
  await started.onboarding.at('consent-decline').tap()
  // The button is enabled once the consent is settled. Waiting for it keeps troubles that a test
  // sets next from hitting the consent's own save.
  await expect(started.onboarding.at('name.anonymous')).toBeEnabled()
  return started
}

/** Nothing could be saved, and the user went on without it. */
async function startUnsaved(page: Page) {
  const { account, onboarding } = await startAtName(page)
  // Just the writing fails. Reads of the profile go on working, so the app can still find out what
  // the backend knows.
  await account.trouble({ name: 'fail', path: '/v1/me/', method: 'PUT', status: 500 })
  await onboarding.at('name.input').fill('林见山')
  await onboarding.next('name').tap()
  await page.getByText('继续使用', { exact: true }).tap()
  await expect(page).toHaveTitle('首页')
  await account.trouble({ name: 'fail', path: '/v1/me/', value: 'off' })
  // Calls the backend directly, as another device would, so the open page learns nothing of it.
  const tellElsewhere = (path: string, body: object) =>
    account.call(`/v1/me${path}`, { method: 'PUT', body: JSON.stringify(body) })
  return { account, tellElsewhere }
}

test('a new user is asked step by step, and arrives where they were going', async ({ page }) => {
  const { account, onboarding } = await start(page, FROM_AN_OLD_LINK)
  await onboarding.goTo('intro1')
  await expect(onboarding.at('step-counter')).toHaveText('01/07')
  await onboarding.back()
  await onboarding.goTo('gender')

  // The picture is tapped by coordinates. This point belongs to neither figure and must bring up
  // the hint; (240, 60) selects male and (162, 200) female.
  await onboarding.tapPicture({ x: 100, y: 40 })
  await expect(onboarding.at('gender.required-hint')).toBeVisible()
  await expect(onboarding.next('gender')).toBeDisabled()
  await onboarding.tapPicture({ x: 240, y: 60 })
  await expect(onboarding.at('gender.male')).toHaveAttribute('aria-pressed', 'true')
  await onboarding.tapPicture({ x: 162, y: 200 })
  await expect(onboarding.at('gender.female')).toHaveAttribute('aria-pressed', 'true')
  await expect(onboarding.at('gender.required-hint')).toBeHidden()
  await onboarding.next('gender').tap()

  await onboarding.turn('month', 3)
  await expect(onboarding.picked()).toHaveText(['2000 年', '11 月', '17 日'])
  // A hurried finger is still asked for the time.
  await onboarding.next('birth-date').dblclick()
  await onboarding.turn('minute', 2)
  await expect(onboarding.picked()).toHaveText(['08 点', '40 分'])
  await onboarding.next('birth-time').tap()

  await onboarding.at('consent-agree').tap()
  // Blanks alone are no name. Those around 林见山 in the next value have to be gone from the save
  // checked below.
  await onboarding.at('name.input').fill('   ')
  await expect(onboarding.next('name')).toBeDisabled()
  await onboarding.at('name.input').fill(' 林见山 ')
  // Going back a step and forward again must keep the name, as it isn't typed a second time.
  await onboarding.back()
  await onboarding.next('birth-time').tap()
  await onboarding.next('name').tap()

  await expect(onboarding.at('generating')).toBeVisible()
  await expect(page).toHaveTitle('亲朋好友')
  const birth = { birthYear: 2000, birthMonth: 11, birthDay: 17, birthHour: 8, birthMinute: 40 }
  // Matching an array compares its length and order too: exactly these five saves, one after the
  // other, and none repeated.
  expect(await account.saves()).toMatchObject([
    { path: '/v1/me/invite-code' },
    { path: '/v1/me/privacy/training-consent', body: { granted: true } },
    { path: '/v1/me/subjects/self', body: { ...birth, calendar: 'solar', gender: 'female' } },
    { path: '/v1/me/profile/identity', body: { displayName: '林见山' } },
    { path: '/v1/me/profile/gender', body: { gender: 'female' } },
  ])
})

test('a known user goes straight on', async ({ page }) => {
  await start(page, '/pages/onboarding/index?redirect=/pages/legal/index', 'plain')
  await expect(page).toHaveTitle('隐私与协议')
})

test('a wheel that still turns counts as it looks, and a child goes no further', async ({ page }) => {
  const { onboarding } = await start(page)
  await onboarding.goTo('birth-date')
  await onboarding.turn('year', -3)
  // Tapped without waiting for the wheel to come to rest. Three years back from 2000 must be taken
  // as 1997, which the way back confirms.
  await onboarding.next('birth-date').tap()
  await onboarding.back()
  await expect(onboarding.picked().first()).toHaveText('1997 年')

  // The end of the wheel is the latest year it offers, which makes the user a minor.
  await onboarding.at('birth-date.wheel-year').evaluate(wheel => wheel.scrollTo(0, wheel.scrollHeight))
  await onboarding.turn('month', 4)
  await expect(onboarding.at('birth-date.minor-block')).toBeVisible()
  await expect(onboarding.next('birth-date')).toBeDisabled()
})

test('who leaves in the middle goes on there, unless they have told it elsewhere', async ({ page }) => {
  const { account, onboarding } = await start(page)
  await onboarding.goTo('birth-date')
  await onboarding.turn('month', 3)
  await onboarding.next('birth-date').tap()
  await expect(onboarding.at('birth-time')).toBeVisible()
  // A new start has to lead to the step where the user stopped, with the earlier answers still in
  // place.
  await page.goto('/')
  await expect(onboarding.at('birth-time')).toBeVisible()
  await onboarding.back()
  await expect(onboarding.picked()).toHaveText(['2000 年', '11 月', '17 日'])
  await onboarding.back()
  await expect(onboarding.at('gender.female')).toHaveAttribute('aria-pressed', 'true')

  // With a gender told elsewhere the user is no longer new to the backend, so the half-finished
  // onboarding has to give way.
  await account.call('/v1/me/profile/gender', { method: 'PUT', body: JSON.stringify({ gender: 'male' }) })
  const askedFrom: string[] = []
  // Notes which page was open whenever the overview was requested, so that the order can be
  // checked after the navigation.
  page.on('request', request => {
    if (request.url().endsWith('/profile/overview')) askedFrom.push(new URL(page.url()).pathname)
  })
  await page.goto('/')
  await expect(page).toHaveTitle('首页')
  // Already the splash asks: else the onboarding would stand there until the answer comes.
  expect(askedFrom[0]).toBe('/')
  // The birth that was picked but never completed must not be sent along.
  expect(await account.saves()).not.toContainEqual(expect.objectContaining({ path: '/v1/me/subjects/self' }))
})

test('the consent is asked until it is settled, and closing the question declines', async ({ page }) => {
  const { account, onboarding } = await start(page)
  // The reload makes the app read the consent again, this time with the failure in place.
  await account.trouble({ name: 'fail', path: '/training-consent', status: 500 })
  await page.reload()
  await onboarding.goTo('name')
  await expect(page.getByText('授权状态加载失败')).toBeVisible()
  // As long as the consent isn't known, the last step stays locked, even for those who give no
  // name.
  await expect(onboarding.at('name.anonymous')).toBeDisabled()
  await account.trouble({ name: 'fail', path: '/training-consent', value: 'off' })
  await page.getByText('重试', { exact: true }).tap()

  await expect(onboarding.at('consent-dialog')).toBeVisible()
  // The one failure hits the agreement, so the closing of the dialog after it is the save that
  // succeeds.
  await account.trouble({ name: 'fail', path: '/training-consent', status: 500, times: 1 })
  await onboarding.at('consent-agree').tap()
  await expect(page.getByText('设置失败,请重试')).toBeVisible()
  await onboarding.at('consent-ignore').tap()
  await expect(onboarding.at('name.anonymous')).toBeEnabled()
  // Closing the question must be recorded as a refusal, although agreeing was tried just before.
  expect((await account.saves()).at(-1)).toMatchObject({ body: { granted: false }, status: 200 })
})

test('a save that gets lost is repeated, and one that is refused holds nobody back', async ({ page }) => {
  const { account, onboarding } = await startAtName(page)
  // The two failures differ in kind: 503 may pass and calls for a repeat, while 400 is final and
  // must not stop the save of the gender after it.
  await account.trouble({ name: 'fail', path: '/v1/me/subjects/self', status: 503, times: 1 })
  await account.trouble({ name: 'fail', path: '/v1/me/profile/identity', status: 400 })
  await onboarding.at('name.anonymous').tap()
  await expect(page).toHaveTitle('首页')
  // The birth appears twice, first with 503 and then with 200. The refused name appears once, and
  // 无名 is what stands in for no name.
  expect((await account.saves()).slice(-4)).toMatchObject([
    { path: '/v1/me/subjects/self', status: 503 },
    { path: '/v1/me/subjects/self', status: 200 },
    { path: '/v1/me/profile/identity', status: 400, body: { displayName: '无名' } },
    { path: '/v1/me/profile/gender', status: 200 },
  ])
})

test('what could not be saved goes out with the next start, and nobody is asked twice', async ({ page }) => {
  const { account, onboarding } = await startAtName(page)
  await account.trouble({ name: 'fail', path: '/v1/me/', method: 'PUT', status: 500 })
  await onboarding.at('name.input').fill('林见山')
  await onboarding.next('name').tap()
  await expect(page.getByText('资料还没有保存')).toBeVisible()
  await page.getByText('重试', { exact: true }).tap()
  // The notice goes away while the retry is running. The save still fails, so the tap below has to
  // wait for the notice to return.
  await expect(page.getByText('资料还没有保存')).toBeHidden()
  await page.getByText('继续使用', { exact: true }).tap()
  await expect(page).toHaveTitle('首页')

  await page.goto('/')
  // The waiting profile is sent at once, without a question. The failure is still on, which holds
  // the app here long enough for the reload.
  await expect(onboarding.at('generating')).toBeVisible()
  await account.trouble({ name: 'fail', path: '/v1/me/', method: 'PUT', value: 'off' })
  // Closed in the middle of it, too.
  await page.reload()
  await expect(page).toHaveTitle('首页')
  expect((await account.saves()).slice(-3)).toMatchObject([
    { path: '/v1/me/subjects/self', status: 200, body: { birthYear: 2000 } },
    { path: '/v1/me/profile/identity', status: 200, body: { displayName: '林见山' } },
    { path: '/v1/me/profile/gender', status: 200 },
  ])
  // One more start shows that nothing holds the user up once the profile has gone through.
  await page.goto('/')
  await expect(page).toHaveTitle('首页')
})

test('a profile that was told meanwhile stays, whatever fails at the next start', async ({ page }) => {
  const { account, tellElsewhere } = await startUnsaved(page)
  await tellElsewhere('/profile/gender', { gender: 'male' })
  // Counted after the call from elsewhere, so that this call isn't mistaken for a save by the
  // page.
  const { length } = await account.saves()
  // Without the overview the app can't tell whether its waiting profile is out of date, so it has
  // to stop and ask instead of sending it.
  await account.trouble({ name: 'fail', path: '/profile/overview', status: 500 })
  await page.goto('/')
  await expect(page.getByText('资料还没有保存')).toBeVisible()
  await account.trouble({ name: 'fail', path: '/profile/overview', value: 'off' })
  await page.getByText('重试', { exact: true }).tap()
  await expect(page).toHaveTitle('首页')
  // An unchanged count means that neither the name nor the birth kept here was sent over the
  // profile told elsewhere.
  expect(await account.saves()).toHaveLength(length)
})

test('a newer name and birth stay, though the gender is still to be saved', async ({ page }) => {
  const { account, tellElsewhere } = await startUnsaved(page)
  const birth = { birthYear: 1991, birthMonth: 5, birthDay: 6, birthHour: 7, birthMinute: 8 }
  await tellElsewhere('/subjects/self', { ...birth, calendar: 'solar', gender: 'female' })
  await tellElsewhere('/profile/identity', { displayName: '林川' })
  const { length } = await account.saves()
  await page.goto('/')
  await expect(page).toHaveTitle('首页')
  // Just the saves since the new start are compared, and there may be one. A second entry would
  // mean that the older name or birth had replaced 林川 or 1991.
  expect((await account.saves()).slice(length)).toMatchObject([{ path: '/v1/me/profile/gender' }])
})

test('what waits to be saved outlasts the end of the login, and is not asked for again', async ({ page }) => {
  const { account } = await startUnsaved(page)
  // The login ends while the profile is still waiting, so it has to be kept through the sign-in
  // that follows.
  await account.trouble({ name: 'refreshRejected' })
  await account.trouble({ name: 'tokenExpired' })
  await page.goto('/')
  await expect(page).toHaveTitle('登录')
  await account.trouble({ name: 'refreshRejected', value: 'off' })
  const login = new LoginPage(page)
  await login.requestCode(account.phone)
  await login.enter()
  await expect(page).toHaveTitle('首页')
  // The backend is asked directly. It has to hold the name, gender and birth entered before the
  // login ended.
  expect(await account.call('/v1/me/profile/overview')).toMatchObject({
    identity: { displayName: '林见山' },
    gender: 'female',
    self: { birthYear: 2000 },
  })
})

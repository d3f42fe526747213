/*
 * Checks in the browser how a user edits their own profile and birth, and how they add, change and
 * delete relatives. Each test seeds its own account, drives the page by taps and drags, and then
 * compares the screen with the calls the backend has recorded. The same account object also makes
 * changes behind the page's back, or has the backend fail, slow down or lose an answer. Such
 * trouble has to be set before the step that should meet it.
 */
import { expect, type Page, test } from '@playwright/test'
import { BirthWheels } from './pages/BirthWheels.ts'
import { Finger } from './pages/Finger.ts'
import { SampleAccount } from './pages/SampleAccount.ts'
import { setAppInFront } from './pages/setAppInFront.ts'

/** The backend lists the calls of a number for as long as it runs: each run takes a new one. */
const newAccount = () => new SampleAccount(`137${String(Math.random()).slice(2, 10)}`)

/**
 * Signing in comes before the page is opened, because the session is put into storage by a script
 * that runs only on a navigation. The returned account lets a test read saves and cause trouble
 * later.
 */
async function start(page: Page, address: string, seed: 'furnished' | 'new' = 'furnished') {
  const account = newAccount()
  await account.reset(seed)
  await account.signIn(page)
  await page.goto(address)
  return account
}

const birthSaves = async (account: SampleAccount) =>
  (await account.saves()).filter(({ path }) => path === '/v1/me/subjects/self')

/**
 * Hidden copies of a form may be in the document too, and a tap or fill fails when its locator
 * matches more than one element. Hence only the visible one counts here and in the two helpers
 * below.
 */
const label = (page: Page) => page.getByTestId('subject-form.label').filter({ visible: true })
const submit = (page: Page) => page.getByTestId('subject-form.submit').filter({ visible: true })
const dialog = (page: Page) => page.getByRole('dialog').filter({ visible: true })

test('a new name is saved alone; another gender asks about the birth-chart report first', async ({
  page,
}) => {
  const account = await start(page, '/profile/edit')
  await label(page).fill('林见川')
  await submit(page).tap()
  await expect
    .poll(() => account.saves())
    .toMatchObject([{ method: 'PUT', path: '/v1/me/profile/identity', body: { displayName: '林见川' } }])

  await page.goto('/profile/edit')
  await page.getByText('女', { exact: true }).tap()
  await submit(page).tap()
  await expect(dialog(page)).toContainText('原生辰报告将作废')
  // The count is still the one save of the name: while the question is open, the gender must not
  // have been sent.
  expect(await account.saves()).toHaveLength(1)
  await dialog(page).getByText('仍要保存').tap()
  // The empty object matches whatever the first save was, but the array must have exactly two
  // entries, so an extra save fails the test too.
  await expect.poll(() => account.saves()).toMatchObject([{}, { path: '/v1/me/profile/gender' }])
})

// One deletion is seen from three pages. The report count is a pattern, as it only has to drop:
// anything from 20 to 27 passes, an unchanged 28 does not.
for (const { address, before, after } of [
  { address: '/profile/contacts', before: '沈知微', after: '添一位亲友' },
  { address: '/profile/settings', before: '4 位', after: '3 位' },
  { address: '/profile/reports', before: '共 28 份', after: /共 2[0-7] 份/ },
]) {
  test(`${address} shows what has changed elsewhere while another app was in front`, async ({ page }) => {
    const account = await start(page, address)
    await expect(page.getByText(before)).toBeVisible()
    await setAppInFront(page, false)
    // This goes straight to the backend, so the page can learn of it only by loading again once it
    // is back in front.
    await account.call('/v1/me/subjects/subject-partner', { method: 'DELETE' })
    await setAppInFront(page, true)
    await expect(page.getByText(before)).toHaveCount(0)
    await expect(page.getByText(after)).toBeVisible()
  })
}

test('whoever changes only a name leaves a birth that was put right on another phone', async ({ page }) => {
  const account = await start(page, '/profile/edit')
  const birth = {
    calendar: 'solar',
    birthYear: 1988,
    birthMonth: 2,
    birthDay: 9,
    birthHour: 5,
    birthMinute: 0,
  }
  const saveElsewhere = (id: string, person: object) =>
    account.call(`/v1/me/subjects/${id}`, { method: 'PUT', body: JSON.stringify({ ...birth, ...person }) })
  // The form is filled before the other phone saves, so the page still holds the old birth when it
  // submits.
  await label(page).fill('林见川')
  await saveElsewhere('self', { gender: 'male' })
  await submit(page).tap()
  // Calls made through the account are recorded like those of the page. `slice(1)` skips the birth
  // saved elsewhere; `slice(3)` further down skips that one, the new name and the second save from
  // elsewhere.
  await expect
    .poll(async () => (await account.saves()).slice(1))
    .toMatchObject([{ path: '/v1/me/profile/identity', body: { displayName: '林见川' } }])

  await page.goto('/profile/contacts/edit?id=subject-mother')
  await label(page).fill('老妈')
  await saveElsewhere('subject-mother', { gender: 'female', label: '妈妈', relation: 'parent' })
  await submit(page).tap()
  await expect
    .poll(async () => (await account.saves()).slice(3))
    .toMatchObject([{ path: '/v1/me/subjects/subject-mother', body: { ...birth, label: '老妈' } }])
})

test('a name can be put back whose change was stored although the answer got lost', async ({ page }) => {
  const account = await start(page, '/profile/contacts/edit?id=subject-mother')
  const lost = { name: 'loseAnswer', method: 'PUT', path: '/subjects/subject-mother' }
  await account.trouble(lost)
  await label(page).fill('老妈')
  await submit(page).tap()
  await expect(page.getByText('网络连接异常，请稍后重试')).toBeVisible()
  await account.trouble({ ...lost, value: 'off' })
  // This is the name the form was first loaded with. Comparing only with that would find nothing
  // to save, while the backend already holds the other name.
  await label(page).fill('妈妈')
  await submit(page).tap()
  await expect(label(page)).toHaveCount(0)
  expect((await account.saves()).at(-1)).toMatchObject({ body: { label: '妈妈' } })
})

test('the question waits for a slow list of reports, and is asked when the list fails', async ({ page }) => {
  const account = await start(page, '/profile/contacts/edit?id=subject-mother')
  await expect(submit(page)).toBeVisible()
  await account.trouble({ name: 'fail', path: '/artifacts', status: 500 })
  await account.trouble({ name: 'slow', path: '/artifacts', ms: 800 })
  // The troubles are set by now, so the reload makes the page ask for its reports under them.
  await page.reload()
  await new BirthWheels(page).turnTo({ hour: '07' })
  await submit(page).tap()
  await expect(submit(page)).toHaveText('稍等…')
  await expect(dialog(page)).toContainText('原生辰报告将作废', { timeout: 15_000 })
  expect(await account.saves()).toEqual([])
})

test('a profile that fails to load offers another try instead of an empty form', async ({ page }) => {
  // `start` would open the page at once, but here the failure has to be in place before the first
  // load.
  const account = newAccount()
  await account.reset('furnished')
  await account.signIn(page)
  await account.trouble({ name: 'fail', path: '/subjects/self', status: 500, times: 2 })
  await page.goto('/profile/edit')
  await page.getByText('重试', { exact: true }).tap()
  await expect(label(page)).toHaveValue('林见山')
  await expect.poll(() => new BirthWheels(page).picked('year')).toBe('1990')
})

test('a guardian agrees once for a child; a later edit of the name does not ask again', async ({ page }) => {
  const account = await start(page, '/profile/contacts')
  await page.getByText('＋ 添一位亲友').tap()
  await label(page).fill('妈妈')
  await expect(page.getByText('已经有同名的亲友啦，换个称呼好区分')).toBeVisible()
  await label(page).fill('小侄')
  // Five years back keeps the child far below 14 whenever the test runs: in 2030 the year is 2025,
  // which makes the child four or five.
  const year = String(new Date().getFullYear() - 5)
  await new BirthWheels(page).turnTo({ year, month: '3', day: '8', hour: '09' })
  await page.getByText('子女', { exact: true }).tap()
  await submit(page).tap()
  await dialog(page).getByText('我是监护人，同意').tap()

  await page.getByText('小侄').tap()
  await label(page).fill('小侄子')
  await submit(page).tap()
  await expect(page.getByText('小侄子')).toBeVisible()
  const [created, renamed] = await account.saves()
  expect(created).toMatchObject({ body: { label: '小侄', relation: 'child', guardianConsent: true } })
  // `toMatchObject` would ignore an additional field, so the absence of the consent is checked by
  // itself.
  expect(renamed?.body).not.toHaveProperty('guardianConsent')
})

test('on a small screen the reason why nothing was saved comes into sight', async ({ page }) => {
  await page.setViewportSize({ width: 320, height: 568 })
  const account = await start(page, '/profile/contacts/edit?id=subject-mother')
  await account.trouble({ name: 'fail', path: '/subjects/subject-mother', status: 409, times: 1 })
  await label(page).fill('老妈')
  await submit(page).scrollIntoViewIfNeeded()
  // Makes sure that the name field is really out of sight, or the last check of this test would
  // prove nothing.
  await expect(label(page)).not.toBeInViewport()
  await submit(page).tap()
  await expect(page.getByText('服务暂时不可用，请稍后再试', { exact: true })).toBeInViewport()
  // Only what concerns the name stands beside it.
  await expect(label(page)).not.toBeInViewport()
  const other = { label: '老妈', calendar: 'solar', gender: 'female', relation: 'kin' }
  const birth = { birthYear: 1960, birthMonth: 2, birthDay: 9, birthHour: 5, birthMinute: 0 }
  // A second relative now bears the name that the form is about to send. This time the refusal
  // concerns the name, so the page must scroll up to its field.
  await account.call('/v1/me/subjects', { method: 'POST', body: JSON.stringify({ ...other, ...birth }) })
  await submit(page).tap()
  await expect(label(page)).toBeInViewport()
})

test('a swipe uncovers the delete button; a tap on the open row only closes it', async ({ page }) => {
  await start(page, '/profile/contacts')
  const row = page.getByText('沈知微')
  const finger = await Finger.on(page)
  const deleteButton = page.getByText('删除', { exact: true })

  // A drag of 38 pixels leaves the row closed and one of 60 opens it, so the threshold lies
  // between them.
  await finger.drag(row, { x: -38 })
  await expect(deleteButton).toHaveCount(0)
  await finger.drag(row, { x: -60 })
  await expect(deleteButton).toBeVisible()
  await page.getByTestId('contact.subject-partner').tap()
  await expect(deleteButton).toHaveCount(0)
  // The heading of the list is still there, so the tap has not opened the relative.
  await expect(page.getByText('亲朋好友')).toBeVisible()

  await finger.drag(row, { x: -60 })
  // The browser takes a tap right after a swipe for its end.
  await page.waitForTimeout(300)
  await deleteButton.tap()
  await dialog(page).getByText('删去', { exact: true }).tap()
  await expect(row).toHaveCount(0)
})

test('a double tap on a relative opens their reports, and unlocks none', async ({ page }) => {
  const account = await start(page, '/profile/contacts')
  const locked = page.getByTestId('report-list.row-locked')
  await (await Finger.on(page)).doubleTap(page.getByText('沈知微'), locked.first())
  await locked.filter({ hasText: '生辰报告' }).tap()
  await expect(page).toHaveURL(/mingshu/)
  // One changing call in all: the single tap on the locked row accounts for it, and the double tap
  // before must not have added another.
  expect(await account.saves()).toHaveLength(1)
})

test('whoever has gone back is told when somebody could not be deleted', async ({ page }) => {
  const account = await start(page, '/profile/contacts')
  // The delay keeps the deletion unanswered long enough to leave the list, so that the failure
  // arrives on another page.
  await account.trouble({ name: 'slow', method: 'DELETE', path: '/subjects', ms: 1500 })
  await account.trouble({ name: 'fail', method: 'DELETE', path: '/subjects', status: 500 })
  await (await Finger.on(page)).drag(page.getByText('沈知微'), { x: -60 })
  // The browser takes a tap right after a swipe for its end.
  await page.waitForTimeout(300)
  await page.getByText('删除', { exact: true }).tap()
  await dialog(page).getByText('删去', { exact: true }).tap()
  await page.getByRole('button', { name: '返回' }).tap()
  await expect(page.getByText('亲朋好友')).toHaveCount(0)
  await expect(page.getByText('删除失败，请重试')).toBeVisible()
})

test('the birth page refuses a child, and saves a first birth with the gender of the profile', async ({
  page,
}) => {
  // The real answer is passed on with only its gender replaced. The route must stand before
  // `start` opens the page, or the first load would miss it.
  await page.route('**/profile/overview', async route => {
    const response = await route.fetch()
    await route.fulfill({ response, json: { ...(await response.json()), gender: 'female' } })
  })
  const account = await start(page, '/pages/profile/birth/index', 'new')
  const wheels = new BirthWheels(page)
  const save = page.getByTestId('birth-form.submit')
  const year = new Date().getFullYear()
  // Born on 1 January three years ago, the child is three on any day of the year, well under the
  // limit of 14.
  await wheels.turnTo({ year: String(year - 3), month: '1', day: '1', hour: '08' })
  await save.tap()
  await expect(page.getByText('不支持未满 14 周岁的儿童使用，请由监护人使用')).toBeVisible()
  expect(await birthSaves(account)).toEqual([])

  // Only the year is turned; the other wheels are left as they were set for the child.
  await wheels.turnTo({ year: '1991' })
  await save.tap()
  await expect
    .poll(() => birthSaves(account))
    .toMatchObject([{ body: { birthYear: 1991, gender: 'female' } }])
  // The profile is loaded once more after the save.
  await page.unrouteAll({ behavior: 'ignoreErrors' })
})

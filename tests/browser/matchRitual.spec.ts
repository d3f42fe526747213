/*
 * Plays the matching of two charts in the chat, from the tool menu up to the confirmation or the
 * finished report. `askForMatch` brings the tests to the same point, with relation and stage
 * chosen and `next` still untapped. From there they add, pick or change a person, while failures
 * are put on the `/advance` call that moves the ritual on. Results are read from the page and,
 * where stored data matters, through the account's own calls.
 */
import { expect, type Page, test } from '@playwright/test'
import { BirthWheels } from './pages/BirthWheels.ts'
import { ChatComposer } from './pages/ChatComposer.ts'

/** The user has said what the two are to each other, and is to choose the other one. */
async function askForMatch(page: Page, chat?: ChatComposer) {
  // A test that needs a differently prepared account passes in its open chat; otherwise a new one
  // is opened.
  const { account, answers, part } = chat ?? (await ChatComposer.open(page))
  const id = (testId: string) => page.getByTestId(testId)
  await part('tools-toggle').tap()
  await part('tool-action.hepan').tap()
  await id('hepan-setup.rel.partner').tap()
  await id('hepan-setup.stage.during').tap()
  // `next` is handed back untapped, so that a test can double-click it or set up a route first.
  return { account, answers, id, next: id('hepan-setup.next') }
}

test('two charts are matched, though the other person is new and the app is closed in between', async ({
  page,
}) => {
  const { account, answers, id, next } = await askForMatch(page)
  // The second click of a hurried finger must not carry the ritual past the choice of the person.
  await next.dblclick()
  await id('hepan-pick.pick_b.add-new').tap()
  await id('hepan-partner-form.label').fill('梁文博')
  const wheels = new BirthWheels(page)
  await wheels.turnTo({ year: '1991', month: '5', day: '12' })
  await expect(page.getByText('合盘需要时辰，请把时辰也选上')).toBeVisible()
  await wheels.turnTo({ hour: '09' })
  const submit = id('hepan-partner-form.submit')
  // The birth is complete now, but the gender is still missing, and that alone has to keep the
  // button disabled.
  await expect(submit).toBeDisabled()
  await page.getByText('男', { exact: true }).tap()
  await account.trouble({ name: 'fail', path: '/advance', status: 500, times: 1 })
  await submit.tap()
  await expect(page.getByText('已记下，但推进失败，请重试')).toBeVisible()
  // The person was stored before the advance failed, so this tap may repeat the advance but not
  // the storing. The count at the end would be 2 instead of 1 otherwise.
  await submit.tap()
  await expect(id('hepan-confirm')).toContainText('梁文博')

  // The reload stands for closing the app. The ritual has to come back at the confirmation, with
  // the relation chosen before.
  await page.reload()
  await expect(id('hepan-confirm')).toContainText('合伙已在合作')
  await id('hepan-confirm.yes').dblclick()
  await expect(id('hepan-cast-pair-3')).toContainText('时对时')
  // The cast plays before the radar appears, which takes longer than the usual wait.
  await expect(id('hepan-cast.radar')).toBeVisible({ timeout: 15_000 })
  await expect(id('hepan.fullscreen')).toHaveCount(0)
  await expect(answers.last()).toContainText('报告写好了')
  expect((await account.reports())[0]).toMatchObject({ skillName: 'skill.hepan' })
  const contacts: { label: string }[] = await account.call('/v1/me/subjects?kind=contact')
  expect(contacts.filter(({ label }) => label === '梁文博')).toHaveLength(1)
})

test('who is on record already is found in the list, also after a lost line', async ({ page }) => {
  const { account, id, next } = await askForMatch(page)
  await next.tap()
  await id('hepan-pick.pick_b.add-new').tap()
  await id('hepan-partner-form.label').fill('沈知微')
  await page.getByText('女', { exact: true }).tap()
  await new BirthWheels(page).turnTo({ year: '1992', month: '3', day: '21', hour: '08' })
  await id('hepan-partner-form.submit').tap()
  await expect(page.getByText('「沈知微」已有档案，请从选人页选择')).toBeVisible()
  // Set after the refusal above, so that the single failure meets the first tap on the row and the
  // second tap gets through.
  await account.trouble({ name: 'fail', path: '/advance', status: 500, times: 1 })
  const row = id('hepan-pick.pick_b.candidate.subject-partner')
  await row.tap()
  await expect(page.getByText('网络不稳，请重试')).toBeVisible()
  await row.tap()
  await expect(id('hepan-confirm')).toContainText('沈知微')

  await id('hepan-confirm.edit').tap()
  // After an edit the same row opens the form with the person's data, where it led on to the
  // confirmation before.
  await row.tap()
  await expect(id('hepan-partner-form.label')).toHaveValue('沈知微')
  await page.getByText('男', { exact: true }).tap()
  await id('hepan-partner-form.submit').tap()
  await page.getByText('再想想', { exact: true }).tap()
  // On another phone the birth is put right meanwhile: the report is void, and nobody has to be asked any more.
  const birth = { birthYear: 1993, birthMonth: 9, birthDay: 9, birthHour: 8, birthMinute: 35 }
  // This call goes past the page, so the form still holds the birth it was opened with.
  await account.call('/v1/me/subjects/subject-partner', {
    method: 'PUT',
    body: JSON.stringify({ ...birth, calendar: 'solar', gender: 'female' }),
  })
  await id('hepan-partner-form.submit').tap()
  await expect(id('hepan-confirm')).toContainText('沈知微')
  const contacts: { label: string }[] = await account.call('/v1/me/subjects?kind=contact')
  // The form changed nothing but the gender, so the birth from the other phone has to outlive the
  // save: 1993.9.9 08:35 stays, while `female` becomes `male`.
  expect(contacts.find(({ label }) => label === '沈知微')).toMatchObject({ ...birth, gender: 'male' })
})

test('the user is chosen by themself, and again where that got lost', async ({ page }) => {
  const { id, next } = await askForMatch(page)
  // `postData()` can be null, and the comparison with `true` turns the resulting undefined into
  // false. Requests about `pick_b` thus pass through the route.
  const isAboutUser = (body: string | null) => body?.includes('"pick_a"') === true
  await page.route('**/advance', route =>
    isAboutUser(route.request().postData()) ? route.abort() : route.continue(),
  )
  await next.tap()
  await expect(page.getByText('网络不稳，这一步没走通。')).toBeVisible()
  // The route has to go before the retry, which would be aborted like the first attempt.
  await page.unroute('**/advance')
  await id('chat.liuyao.ritual-retry-go').tap()
  await expect(id('hepan-pick.pick_b')).toContainText('林见山')
})

test('a user without a birth is asked before one from another phone is replaced; nobody else is called 我', async ({
  page,
}) => {
  const chat = await ChatComposer.signIn(page, 'new')
  const send = (method: string, path: string, body: object) =>
    chat.account.call(path, { method, body: JSON.stringify(body) })
  // Gender and guide are settled by calls, so that the chat can be opened by a user who still has
  // no birth.
  await send('PUT', '/v1/me/profile/gender', { gender: 'male' })
  await send('POST', '/v1/me/onboarding/guide/complete', {})
  await page.goto('/chat')
  const { account, id, next } = await askForMatch(page, chat)
  await next.tap()
  const wheels = new BirthWheels(page)
  await wheels.turnTo({ year: '1991', month: '5', day: '12', hour: '09' })
  await page.getByText('男', { exact: true }).tap()
  const birth = { birthYear: 1988, birthMonth: 2, birthDay: 9, birthHour: 5, birthMinute: 0 }
  // Stored while the form is already open with 1991 in it, so the conflict can't show before the
  // form is submitted.
  await send('PUT', '/v1/me/subjects/self', { ...birth, calendar: 'solar', gender: 'male' })
  await id('hepan-partner-form.submit').tap()
  await expect(page.getByText('你的档案里已有生辰')).toBeVisible()
  await page.getByText('再想想', { exact: true }).tap()
  // Thinking again must leave 1988 in place; after 更新我的 the check below finds 1991.
  expect(await account.call('/v1/me/subjects/self')).toMatchObject(birth)
  await id('hepan-partner-form.submit').tap()
  await page.getByText('更新我的', { exact: true }).tap()

  await id('hepan-pick.pick_b.add-new').tap()
  expect(await account.call('/v1/me/subjects/self')).toMatchObject({ birthYear: 1991 })
  await wheels.turnTo({ year: '1991', month: '5', day: '12', hour: '09' })
  await page.getByText('男', { exact: true }).tap()
  await id('hepan-partner-form.label').fill('我')
  await expect(page.getByText('「我」是本人专属的称呼，给亲友换一个吧')).toBeVisible()
  await expect(id('hepan-partner-form.submit')).toBeDisabled()
  // Just the exact name 我 is refused. A longer one that begins with it, such as 我哥, is allowed.
  await id('hepan-partner-form.label').fill('我哥')
  await expect(id('hepan-partner-form.submit')).toBeEnabled()
})

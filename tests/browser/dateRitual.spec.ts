/*
 * Walks through the ritual that finds a good day: the event, the window of days, the birth, then
 * the report. It is entered from the tools panel through askForDay, or by a message typed in the
 * chat. Tests with a known birth share the chat's account, through which they cause failures and
 * read what the server has stored.
 */
import { expect, type Page, test } from '@playwright/test'
import { BirthWheels } from './pages/BirthWheels.ts'
import { ChatComposer } from './pages/ChatComposer.ts'
import { SampleAccount } from './pages/SampleAccount.ts'

/** The chat, where the user has asked for a good day from its panel. */
async function askForDay(page: Page) {
  const chat = await ChatComposer.open(page)
  await chat.toolsToggle.tap()
  await chat.part('tool-action.zeshi').tap()
  await expect(page.getByRole('heading', { name: '要办什么事' })).toBeVisible()
  return chat
}

test('a day for a move is found, and the own proposal is weighed', async ({ page }) => {
  const { account, answers } = await askForDay(page)
  const part = (id: string) => page.getByTestId(`zeshi.${id}`)
  // Collects the bodies of the steps that the server accepted. The failed attempt is left out, and
  // toMatchObject also compares the length of the array, so a step sent twice would show as a
  // fourth entry.
  const taken: object[] = []
  page.on('response', answer => {
    if (answer.url().endsWith('/advance') && answer.ok()) taken.push(answer.request().postDataJSON())
  })
  await part('event.other').tap()
  await part('event.other-input').fill('剖腹产')
  await expect(part('event.refusal')).toBeVisible()
  // Forced, because Playwright would otherwise wait for a button that can't be used. The refused
  // event must not get through: the first accepted step below is 搬家.
  await part('event.next').tap({ force: true })
  await part('event.搬家').tap()
  await account.trouble({ name: 'fail', path: '/advance', status: 500, times: 1 })
  await part('event.next').tap()
  await expect(page.getByText('网络不稳，请重试')).toBeVisible()
  // The second try succeeds, and two quick clicks must still count as one step.
  await part('event.next').dblclick()

  await part('window.14').tap()
  await part('window.candidate-toggle').tap()
  await part('window.wheel-day-3').tap()
  // Still turning when the day is confirmed.
  await part('window.wheel-hour-2').tap()
  await part('window.picker-confirm').tap()
  // Though confirmed while the wheel was turning, the hour tapped last counts, both in this label
  // and in the accepted step, where it is 丑.
  await expect(part('window.candidate-toggle')).toHaveText(/候选 · \d+月\d+日 丑时/)
  await part('window.next').tap()

  await expect(part('birth.row')).toHaveCount(4)
  await part('birth.confirm').tap()
  await expect(page.getByText('逐 日 查 书')).toBeVisible()
  // The stages of the ritual take their time, hence the longer timeouts here and for the closing
  // of the full screen.
  await expect(page.getByText('圈 日 定 时')).toBeVisible({ timeout: 15_000 })
  await expect(part('fullscreen')).toHaveCount(0, { timeout: 10_000 })
  await expect(answers.last()).toContainText('报告写好了')

  // The new report comes first in the account's list.
  const [report] = await account.reports()
  expect(report).toMatchObject({ skillName: 'skill.zeshi' })
  expect(taken).toMatchObject([
    { result: { event: '搬家' } },
    { result: { windowDays: 14, candidate: { hourZhi: '丑' } } },
    { result: { useBirth: true } },
  ])
})

test('a birth that is put right on the way counts at once, and voids no report unasked', async ({ page }) => {
  const { account } = await askForDay(page)
  const part = (id: string) => page.getByTestId(`zeshi.${id}`)
  await part('event.出行').tap()
  await part('event.next').tap()
  await part('window.next').tap()
  await part('birth.edit').tap()
  await new BirthWheels(page).turnTo({ year: '1988' })
  await page.getByTestId('subject-form.submit').tap()
  // Saving a changed birth asks for consent first; without this tap the form would not go through.
  await page.getByText('仍要保存').tap()
  // The ritual goes on with the new year in its row, without being started again.
  await expect(part('birth.row').nth(1)).toContainText('1988年')
  expect((await account.saves()).some(({ path }) => path.endsWith('/subjects/self'))).toBe(true)
})

test('who hasn’t told their birth yet can do so on the way', async ({ page }) => {
  // A fixed number works here because the reset puts the account back to a user without a birth.
  const account = new SampleAccount('13900000191')
  await account.reset('new')
  // Else the master leads through the first minutes.
  await account.call('/v1/me/onboarding/guide/complete', { method: 'POST' })
  await account.signIn(page)
  await page.goto('/chat')
  await page.getByTestId('chat.text-input').fill('帮我挑个日子')
  await page.getByTestId('chat.send-button').tap()
  const part = (id: string) => page.getByTestId(`zeshi.${id}`)
  await part('event.出行').tap()
  await part('event.next').tap()
  await part('window.next').tap()
  // The button tells which way the day will be chosen: by the almanac alone while no birth is
  // known, and by the birth once the form is submitted.
  await expect(part('birth.confirm')).toHaveText('按通书择吉')
  await part('birth.edit').tap()
  const birth = { year: '1990', month: '5', day: '6', hour: '08', minute: '10' }
  await new BirthWheels(page).turnTo(birth)
  await page.getByTestId('subject-form.submit').tap()
  await expect(part('birth.confirm')).toHaveText('就照这个择吉')
})

/*
 * Plays the reading of a name in the chat, for a new person and for people already on record.
 * `askForName` opens the chat and starts the tool, and the tests go on from the choice of the
 * person. They check that half-typed text isn't taken for a name, that a known birth isn't altered
 * by accident, and that a locked report can be brought back instead of made anew.
 */
import { expect, type Page, test } from '@playwright/test'
import { BirthWheels } from './pages/BirthWheels.ts'
import { ChatComposer } from './pages/ChatComposer.ts'
import { InputMethod } from './pages/InputMethod.ts'

/** The chat, where the user wants a name to be read. */
async function askForName(page: Page) {
  const { account, answers, part } = await ChatComposer.open(page)
  await part('tools-toggle').tap()
  await part('tool-action.ceming').tap()
  return { account, answers, id: (testId: string) => page.getByTestId(testId) }
}

test('a name written with an input method is read, though the app is closed in between', async ({ page }) => {
  const { account, answers, id } = await askForName(page)
  await id('name-pick-new').tap()
  await new BirthWheels(page).turnTo({ year: '1991', month: '5', day: '12' })
  await page.getByText('男', { exact: true }).tap()
  await id('ceming-name-input').focus()
  const ime = await InputMethod.on(page)
  // These letters could be a name themselves.
  await ime.compose('chen si yuan')
  // The click is sent while the input method is still composing. It must not submit the letters,
  // or the choice of characters below would come too late.
  await id('ceming-name-submit').dispatchEvent('click')
  await ime.choose('陈思远2号')
  // The digit is dropped from what was chosen, but 号 is a character like those of a name and
  // stays. That is why it is deleted by hand.
  await expect(id('ceming-name-input')).toHaveValue('陈思远号')
  await page.keyboard.press('Backspace')
  await id('ceming-name-submit').dblclick()
  await expect(id('name-confirm-name')).toHaveText('陈思远')

  await page.reload()
  // The server is done with it long before the cast has played.
  await account.trouble({ name: 'ritualComputes', value: 'afterCast' })
  await id('name-confirm-yes').dblclick()
  // The strokes are counted from 0, so 2 is the third character, 远.
  await expect(id('name-cast-stroke-2')).toHaveText('远6 画')
  await expect(id('name-cast-hexname')).toBeVisible({ timeout: 15_000 })
  await expect(id('ceming.fullscreen')).toHaveCount(0)
  await expect(answers.last()).toContainText('报告写好了')
  expect((await account.reports())[0]).toMatchObject({ skillName: 'skill.ceming' })
  // Neither the doubled clicks nor the reload may store the person twice.
  expect((await account.saves()).filter(({ path }) => path.endsWith('/subjects'))).toHaveLength(1)
})

test('another name for somebody leaves their hour of birth unknown', async ({ page }) => {
  const { id } = await askForName(page)
  await id('name-pick-candidate-subject-friend').tap()
  await id('name-confirm-edit').tap()
  await id('ceming-name-input').fill('周子砚')
  await id('ceming-name-submit').tap()
  await expect(id('name-confirm-name')).toHaveText('周子砚')
  // The form has to open without inventing an hour: a wheel's resting position must not be saved
  // as a known time.
  await expect(id('name-confirm-birth')).toContainText('时辰待补')
})

test('a birth that is changed for a name voids no chart without a word, also on a slow line, and keeps its hour', async ({
  page,
}) => {
  const { account, id } = await askForName(page)
  // Reads take three seconds, so the form is used before slowly loading data may have arrived. The
  // warning has to come all the same.
  await account.trouble({ name: 'slow', path: '/v1/me/', method: 'GET', ms: 3000 })
  await id('name-pick-candidate-subject-partner').tap()
  await id('name-confirm-edit').tap()
  const wheels = new BirthWheels(page)
  await wheels.turnTo({ day: '22' })
  await id('ceming-name-submit').tap()
  // Declining leaves the form open, and the next changed day must raise the question again.
  await page.getByText('再想想', { exact: true }).tap()
  await wheels.turnTo({ day: '23' })
  await id('ceming-name-submit').tap()
  await page.getByText('仍要保存', { exact: true }).tap()
  // Nothing but the day wheel was turned, so 08:35 has to come from the stored birth.
  await expect(id('name-confirm-birth')).toHaveText('阳历 1992.3.23 08:35')
})

test('a locked report of a name is brought back, and unlocked once the chat is in sight', async ({
  page,
}) => {
  const { id } = await askForName(page)
  await id('name-pick-candidate-subject-partner').tap()
  // The choice comes up with 重新测名 under the finger.
  await id('name-confirm-yes').dblclick()
  // Bringing the report back also unlocks it, and the message is expected in the chat once the
  // full screen has closed.
  await id('name-existing-use').tap()
  await expect(page.getByText('报告解锁成功，消耗 1 张解名卡')).toBeVisible()
  await expect(id('ceming.fullscreen')).toHaveCount(0)
})

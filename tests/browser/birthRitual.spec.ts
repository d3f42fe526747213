/*
 * Takes the birth chart ritual from the chat's tool panel to its finished report, and also out of
 * it halfway. Both tests begin with the same helper and end in the chat. Reloads and a spell in
 * the background come in between, so the steps also check what outlives the page.
 */
import { expect, type Page, test } from '@playwright/test'
import { BirthWheels } from './pages/BirthWheels.ts'
import { ChatComposer } from './pages/ChatComposer.ts'
import { setAppInFront } from './pages/setAppInFront.ts'

/** The chat, where the user has asked for a birth chart from its panel. */
async function askForChart(page: Page) {
  const chat = await ChatComposer.open(page)
  await chat.toolsToggle.tap()
  await chat.part('tool-action.bazi').tap()
  await expect(page.getByText('为谁排盘')).toBeVisible()
  return chat
}

test('a chart for somebody new is cast, though the network fails and the app is closed in between', async ({
  page,
}) => {
  const { account, answers, part } = await askForChart(page)
  await part('liuyao.subject-add').tap()
  await page.getByTestId('subject-form.label').fill('外婆')
  await new BirthWheels(page).turnTo({ year: '1941', month: '9', day: '3', hour: '07', minute: '20' })
  await page.getByText('亲友', { exact: true }).tap()

  // Only the step after saving fails: the person is already stored when the message appears, and
  // the second submit has to go on from there.
  await account.trouble({ name: 'fail', path: '/advance', status: 500, times: 1 })
  const submit = page.getByTestId('subject-form.submit')
  await submit.tap()
  await expect(page.getByText('已记下，但推进失败，请重试')).toBeVisible()
  await submit.tap()
  await expect(page.getByText('核对 外婆 的生辰')).toBeVisible()
  const contacts: { id: string; label: string }[] = await account.call('/v1/me/subjects?kind=contact')
  const [grandmother, ...others] = contacts.filter(({ label }) => label === '外婆')
  // The repeated submit must not have stored her twice.
  expect(others).toEqual([])

  await page.reload()
  // A list of texts must match all rows in number and order, so this also shows that none is
  // missing after the reload.
  await expect(part('liuyao.birth-row')).toHaveText([
    '称呼外婆',
    '历法阳历',
    '生辰1941年9月3日',
    '时刻07 : 20',
    '性别男',
  ])
  // On another phone her data is put right meanwhile.
  await setAppInFront(page, false)
  // Everything else of her record is sent back unchanged. The minute stays 20, so the row turns
  // from 07 : 20 to 09 : 20.
  const corrected = JSON.stringify({ ...grandmother, birthHour: 9, gender: 'female' })
  await account.call(`/v1/me/subjects/${grandmother?.id}`, { method: 'PUT', body: corrected })
  // Coming back to the front is what should make the page fetch her data again; there is no reload
  // here.
  await setAppInFront(page, true)
  await expect(part('liuyao.birth-row').nth(3)).toHaveText('时刻09 : 20')
  // A double click must not confirm twice or disturb the casting.
  await part('liuyao.birth-confirm').dblclick()
  await expect(page.getByText('四柱已成')).toBeVisible()
  await expect(part('ritual.fullscreen')).toHaveCount(0)
  await expect(answers.last()).toContainText('报告写好了')
  // What may follow the report stands right under its card, above the words.
  await expect(page.locator('.tv-chat-row').last()).toContainText(/完整报告.*收起.*报告写好了/s)
  expect((await account.reports())[0]).toMatchObject({ skillName: 'skill.bazi' })
})

test('whoever gives up is back in the chat, and stays there', async ({ page }) => {
  const chat = await askForChart(page)
  await chat.part('liuyao.exit').tap()
  // Staying closes only the question; the ritual goes on, so its exit can be tapped again.
  await chat.part('liuyao.exit-stay').tap()
  await expect(chat.part('liuyao.exit-confirm')).toHaveCount(0)
  await chat.part('liuyao.exit').tap()
  await chat.part('liuyao.exit-go').tap()
  await expect(chat.part('ritual.fullscreen')).toHaveCount(0)
  await chat.write('先不排了')
  await expect(chat.messages.last()).toContainText('先不排了')
  // The reload shows that giving up was kept, and that the ritual does not open again by itself.
  await page.reload()
  await expect(chat.messages.last()).toContainText('先不排了')
  await expect(chat.part('ritual.fullscreen')).toHaveCount(0)
})

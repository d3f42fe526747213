/*
 * Plays the two ways in which a chat begins: a link that names an intent and starts a ritual at
 * once, and the greeting of a new user, who taps chips until the free chat opens or a ritual
 * starts. The tests of the greeting begin in meetMaster, which hands back the chat along with a
 * function that taps a chip by its name. Reloads along the way show what is kept and what starts
 * anew.
 */
import { expect, type Page, test } from '@playwright/test'
import { ChatComposer } from './pages/ChatComposer.ts'

test('a link starts its ritual once, also for whoever reloads', async ({ page }) => {
  const chat = await ChatComposer.open(page, '/chat?intent=ceming')
  const launch = chat.messages.filter({ hasText: '我想测个名字。' })
  await expect(launch).toHaveCount(1)
  await expect(page.getByTestId('ceming.fullscreen')).toBeVisible()
  await page.reload()
  await expect(page.getByTestId('ceming.fullscreen')).toBeVisible()
  // A ritual started again by the reload would make this 2. The full screen is awaited first, so
  // the count is taken on a page that is back in place.
  await expect(launch).toHaveCount(1)
})

const GREETING = /^你好，我是岑老师/

/** A new user, whom the master greets. */
async function meetMaster(page: Page) {
  const chat = await ChatComposer.openNew(page)
  await expect(chat.answers.first()).toHaveText(GREETING)
  const pick = (chip: string) => chat.part(`onboarding-chip.${chip}`).tap()
  return { chat, pick }
}

test('the master greets a new user, anew when they left in the middle, and hands over to the free chat', async ({
  page,
}) => {
  test.slow()
  const { chat, pick } = await meetMaster(page)
  await pick('继续')
  await expect(chat.part('onboarding-gift-card-text')).toHaveText('解名卡')
  await page.reload()
  // The greeting begins again after the reload, so this chip has to be tapped a second time.
  await pick('继续')
  await pick('随便聊聊')
  await expect(chat.field).toBeVisible()
  await expect(page.locator('[data-testid^="chat.suggest-chips."] button')).toHaveCount(3)
  await expect(chat.part('scenario-bar')).toBeVisible()
  await expect(chat.answers).toHaveCount(4)

  await page.reload()
  await expect(chat.answers).toHaveCount(4)
  // Four answers alone wouldn't show a greeting that is kept from before the first reload and said
  // again after it.
  await expect(chat.answers.filter({ hasText: GREETING })).toHaveCount(1)
  await expect(chat.field).toBeVisible()
})

test('who leaves the reading of their name is asked how to go on', async ({ page }) => {
  test.slow()
  const { chat, pick } = await meetMaster(page)
  await pick('继续')
  await pick('测一测')
  await page.getByTestId('ceming.exit').tap()
  await chat.part('liuyao.exit-go').tap()
  await expect(chat.answers.last()).toHaveText(/^不急在这一时。/)
  await pick('继续测')
  await expect(page.getByTestId('ceming.fullscreen')).toBeVisible()
  // One comes from 测一测 and one from 继续测, as going on starts the ritual with a message of its own.
  await expect(chat.messages.filter({ hasText: '我想测个名字。' })).toHaveCount(2)
})

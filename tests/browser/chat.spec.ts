/*
 * Checks that questions and answers arrive whole and once, whatever happens to the connection or
 * the page. One question with a known answer in two messages serves nearly all tests: the second
 * message marks the end, and counting the first reveals repeats. Faults are set up before the
 * question is written, because the request goes out with it.
 */
import { expect, test } from '@playwright/test'
import { ChatComposer } from './pages/ChatComposer.ts'

const QUESTION = '我该不该换工作？'
/**
 * The patterns fix how each message begins and ends, and leave the words between open.
 */
const [FIRST, SECOND] = [/动不动，先看三样.+就可以动。/, /时止则止.+看清楚。/]

test('the master answers message by message, and offers what to ask next', async ({ page }) => {
  const chat = await ChatComposer.open(page)
  const { answers, part } = chat
  await chat.write(QUESTION)
  await expect(part('header.title')).toHaveText('正在输入...')
  await expect(answers.last()).toHaveText(SECOND)
  await expect(answers.nth(-2)).toHaveText(FIRST)
  await expect(part('header.title')).toHaveText('岑老师')

  const suggestion = page.locator('[data-testid^="chat.suggest-chips."] button').first()
  // Read before the tap, since the suggestions may change once one is chosen.
  const next = (await suggestion.textContent()) ?? ''
  await suggestion.tap()
  await expect(chat.messages.last()).toContainText(next)
  await expect(answers.last()).not.toHaveText(SECOND)
})

test('an answer goes on where the line was lost', async ({ page }) => {
  const chat = await ChatComposer.open(page)
  await chat.loseLine()
  // The wait begins before the question, so that the request which picks up the running answer
  // cannot slip by.
  const isToldAgain = page.waitForRequest(/\/chat\/runs\/.+\/stream$/)
  await chat.write(QUESTION)
  await isToldAgain
  await expect(chat.answers.last()).toHaveText(SECOND)
  // The part told before the break must not appear again when the answer goes on.
  await expect(chat.answers.filter({ hasText: FIRST })).toHaveCount(1)
  await expect(chat.part('status-sheet')).toHaveCount(0)
})

test('a question that gets no answer is told as such, and the next one gets its own', async ({ page }) => {
  const chat = await ChatComposer.open(page)
  await chat.write('#error')
  await expect(chat.part('status-sheet.error')).toHaveText('老师这会儿走神了，请稍后再问一次')
  await page.keyboard.press('Escape')
  await expect(chat.part('status-sheet')).toHaveCount(0)
  await chat.write(QUESTION)
  await expect(chat.answers.last()).toHaveText(SECOND)
})

test('whoever leaves during an answer finds it on return, once', async ({ page }) => {
  const chat = await ChatComposer.open(page)
  await chat.write(QUESTION)
  // The first message is there but the second may still be coming, so the test leaves in the
  // middle of the answer.
  await expect(chat.answers.filter({ hasText: '动不动' })).toBeVisible()
  await chat.part('topbar.back').tap()
  // Makes sure that the chat is really gone before it is opened again.
  await expect(chat.field).toHaveCount(0)
  await page.goto('/chat')
  await expect(chat.answers.last()).toHaveText(SECOND)
  await expect(chat.answers.filter({ hasText: FIRST })).toHaveCount(1)
  await expect(chat.messages.filter({ hasText: QUESTION })).toHaveCount(1)
  await expect(chat.part('header.title')).toHaveText('岑老师')
})

test('a message arrives once, though the line breaks before its answer', async ({ page }) => {
  const chat = await ChatComposer.open(page)
  // Only one request is hit, so a repeated sending gets its answer.
  const loseAnswer = (path: string) =>
    chat.account.trouble({ name: 'loseAnswer', path, method: 'POST', times: 1 })
  await loseAnswer('/messages')
  // Shows that the fault really struck. The slash matters: `/draft-messages` does not end with
  // `/messages`.
  const brokenLine = page.waitForEvent('requestfailed', request => request.url().endsWith('/messages'))
  await chat.write(QUESTION)
  await brokenLine
  await expect(chat.answers.last()).toHaveText(SECOND)
  await expect(chat.messages.filter({ hasText: QUESTION })).toHaveCount(1)

  await chat.part('header.title').tap()
  await chat.part('convpanel.new').tap()
  await expect(chat.messages).toHaveCount(0)
  // The first message of a new conversation goes to another path, so the fault is set up again for
  // it.
  await loseAnswer('/draft-messages')
  await chat.write(QUESTION)
  await expect(chat.answers.last()).toHaveText(SECOND)
  await page.reload()
  // After the reload the page shows what was stored: the list allows this one message and no
  // second copy.
  await expect(chat.messages).toHaveText([QUESTION])
})

/*
 * Tests of what a chat holds besides plain talk: report cards, choices, help in distress, missing
 * credits, feedback and quoted reports. ChatComposer gives them the conversation and its account;
 * the account arranges trouble on the server, and written lines such as #report call up the answer
 * that a test needs. Trouble has to be set before the step that is meant to meet it. Reloads and
 * returns then show whether the state outlives the page that was open when it came about.
 */
import { expect, test } from '@playwright/test'
import { GUIDE_CLOSING_TEXT } from '../../src/shared/chat/guideLines.ts'
import { ChatComposer } from './pages/ChatComposer.ts'
import { Finger } from './pages/Finger.ts'
import { HomePage } from './pages/HomePage.ts'
import { PhoneShell } from './pages/PhoneShell.ts'

test('a report is announced, stands there once, is locked, is paid for, and opens', async ({ page }) => {
  const chat = await ChatComposer.signIn(page, 'plain')
  const { part } = chat
  await new PhoneShell(page).open('/chat')
  await chat.write('#report')
  await expect(part('report-pill')).toHaveText('生辰报告排演中')
  // The report is still in the making here, so the pill can't depend on what the open page
  // remembers.
  await page.reload()
  await expect(part('report-pill')).toHaveText('生辰报告排演中')

  const card = page.getByTestId(/^chat.display-card\./)
  await expect(card).toContainText('点击解锁完整报告', { timeout: 20_000 })
  await expect(part('report-pill')).toHaveCount(0)
  await page.reload()
  await expect(card).toContainText('点击解锁完整报告')
  // The card came once while the page was open and once more with the reload. If both were kept,
  // this would be 2.
  await expect(card).toHaveCount(1)

  await card.tap()
  await expect(page.getByTestId('report.unlock-guide.title')).toHaveText('生辰卡不足')
  await page.getByTestId('report.unlock-guide.secondary').tap()
  await page.getByTestId('payment-sheet.pay').tap()
  await expect(card).toContainText('点击查看完整报告')
  // Nothing is tapped between the payment and this title: the report opens by itself once it is
  // paid for.
  await expect(page).toHaveTitle('生辰报告', { timeout: 20_000 })
  await page.goBack()
  // Now that it is paid for, the card leads straight to the report and no longer to the unlock
  // guide.
  await card.tap()
  await expect(page).toHaveTitle('生辰报告')
})

test('while a payment is being confirmed, a tap on another locked report says so', async ({ page }) => {
  const chat = await ChatComposer.signIn(page, 'furnished')
  await new PhoneShell(page).open('/chat')
  await chat.account.trouble({ name: 'benefitsProcessing' })
  await page.getByTestId('chat.report-card-foot.hepan').last().tap()
  await page.getByTestId('report.unlock-guide.secondary').tap()
  await page.getByTestId('payment-sheet.pay').tap()
  await page.getByText('我知道了').tap()
  const notice = page.getByText('支付确认中').filter({ visible: true })
  await expect(notice).toBeVisible()
  // The first notice has to be gone before the next tap, or the last check would pass on the old
  // one.
  await expect(notice).toBeHidden()
  await page.getByTestId('chat.report-card-foot.zeshi').last().tap()
  await expect(notice).toBeVisible()
})

test('a report that is begun only after its user has left comes by itself on return', async ({ page }) => {
  const home = await HomePage.open(page, 'furnished')
  await home.account.trouble({ name: 'ritualComputes', value: 'on' })
  // The chat is reached from the home page here, so the composer is put around the page and
  // account that exist already.
  const { answers, part, toolsToggle } = new ChatComposer(page, home.account)
  await home.text('明途').tap()
  await toolsToggle.tap()
  await part('tool-action.zeshi').tap()
  for (const step of ['event.出行', 'event.next', 'window.next', 'birth.confirm'])
    await page.getByTestId(`zeshi.${step}`).tap()
  // Leaving before this button is gone could cut off the very step that orders the report.
  await expect(page.getByTestId('zeshi.birth.confirm')).toHaveCount(0)
  await page.getByTestId('zeshi.exit').tap()

  await page.goBack()
  await home.text('明途').tap()
  await expect(answers.last()).toContainText('报告写好了', { timeout: 40_000 })
  await expect(part('report-followup.quote')).toBeVisible()
})

test('a choice that doesn’t reach the master is made again, also after a reload, and the next one follows', async ({
  page,
}) => {
  const chat = await ChatComposer.open(page)
  await chat.write('#askChoice')
  const option = page.getByRole('button', { name: '不想错过这次机会' })
  await expect(option).toBeVisible()
  // Two requests fail, but the user is to be told just once, as the count of the notice below
  // demands.
  await chat.account.trouble({ name: 'fail', path: '/resolve', status: 500, times: 2 })
  await option.tap()
  await expect(page.getByText('提交选择失败,请重试')).toHaveCount(1)
  await page.reload()
  await option.tap()
  // Any sooner it could be the second half of a double tap.
  await page.waitForTimeout(500)
  await page.getByRole('button', { name: '再等等看' }).tap()
  await expect(chat.answers.last()).toContainText('好，我明白了')
})

test('help can be called in distress, when it shows and later in the conversation', async ({ page }) => {
  const chat = await ChatComposer.open(page)
  const { part } = chat
  // This number stands in the conversation as it opens. The line written next calls up another
  // one, in a sheet of its own.
  await expect(part('swept-intervention.referral.hotline')).toHaveAttribute('href', 'tel:12356')
  await chat.write('#crisis')
  await expect(part('status-sheet.intervention.referral.hotline')).toHaveAttribute('href', 'tel:12356')
  await expect(part('status-sheet')).toContainText('你不必一个人撑着')
  await page.keyboard.press('Escape')
  await expect(part('status-sheet')).toHaveCount(0)
})

test('who has no credits learns what they are, and where to get some', async ({ page }) => {
  const chat = await ChatComposer.open(page)
  const { part, account } = chat
  await account.trouble({ name: 'quota', value: 'low' })
  await chat.write('今天怎么样')
  await expect(part('quota-intercept.title')).toHaveText('积分不足，这一问未发出')
  // Missing credits are told by the intercept alone, with no status sheet besides.
  await expect(part('status-sheet')).toHaveCount(0)
  await part('quota-intercept.subline').tap()
  await expect(page.getByRole('dialog')).toContainText('积分是什么')
  await page.keyboard.press('Escape')
  await part('quota-intercept.primary').tap()
  await expect(page).toHaveURL(/\/subscription/)
  // The intercept has to be there again on return, since its second button is tapped next.
  await page.goBack()
  await part('quota-intercept.secondary').tap()
  await expect(page).toHaveURL(/\/recharge/)
  await page.goBack()

  // The shortage ends first, so the next message isn't held back and only the reminder of a low
  // balance is left to show.
  await account.trouble({ name: 'quota', value: 'off' })
  await account.trouble({ name: 'reminders', value: 'lowBalance' })
  await chat.write('那明天呢')
  await expect(part('quota-intercept')).toHaveCount(0)
  await part('low-balance-reminder').getByRole('button').tap()
  await expect(page).toHaveURL(/\/subscription/)
})

test('an answer is liked with reasons, which outlive a failure', async ({ page }) => {
  const chat = await ChatComposer.open(page)
  const { part } = chat
  const finger = await Finger.on(page)
  // It moves the conversation as it comes.
  await expect(part('topic-reco').getByRole('button').last()).toBeInViewport({ ratio: 1 })
  await finger.press(page.getByTestId(/^chat.message-bubble.avatar/).last())
  await expect(part('bubble-menu')).toBeVisible()
  // The menu opens while the finger is still down. It is lifted before a choice is tapped, so that
  // the tap is a touch of its own.
  await finger.lift()
  await part('bubble-menu.like').tap()
  await part('feedback-tag.语气温暖').tap()
  // Only the first submit fails. The sheet stays open with the chosen reason, and the second
  // submit sends it without 语气温暖 being tapped again.
  await chat.account.trouble({ name: 'fail', path: '/chat/feedback', status: 500, times: 1 })
  await part('feedback-sheet.submit').tap()
  await expect(page.getByText('反馈未保存,请重试')).toHaveCount(1)
  await part('feedback-sheet.submit').tap()
  await expect(part('feedback-sheet')).toHaveCount(0)
  await page.reload()
  await expect(part('inline-actions.like')).toHaveAttribute('aria-pressed', 'true')
})

test('the last line of the first chat, below a report, can be rated and quoted like any other', async ({
  page,
}) => {
  const chat = await ChatComposer.signIn(page, 'plain')
  await chat.account.trouble({ name: 'pace', value: 'fast' })
  // Listening starts before the page is opened, because the request goes out while it loads, and
  // its address is where the test learns which conversation this is.
  const history = page.waitForRequest(/\/conversations\/[^/]+\/messages/)
  await page.goto('/chat')
  // The lookahead ends the match before /messages without taking it in:
  // /v1/conversations/42/messages gives /v1/conversations/42. The empty array keeps the
  // destructuring from throwing where nothing matches.
  const [conversation] = /\/v1\/.*(?=\/messages)/.exec((await history).url()) ?? []
  await chat.write('#report')
  await expect(page.getByTestId(/^chat.display-card/)).toBeVisible()
  const line = { role: 'assistant', text: GUIDE_CLOSING_TEXT }
  const body = JSON.stringify({ messages: [line] })
  // The line goes to the server past the open page, so it takes the reload below to show it. The
  // card is awaited beforehand, which puts the line after the report.
  await chat.account.call(`${conversation}/onboarding-guide/messages`, { method: 'POST', body })

  await page.reload()
  const said = chat.answers.filter({ hasText: '想了解岑老师的更多本事' })
  await said.getByTestId('chat.inline-actions.like').tap()
  // The like opens the feedback sheet, which would lie over the line that is pressed next.
  await chat.part('feedback-sheet').press('Escape')
  await expect(chat.part('feedback-sheet')).toHaveCount(0)
  const finger = await Finger.on(page)
  await finger.press(page.getByText('想了解岑老师的更多本事'))
  await chat.part('bubble-menu.quote').waitFor()
  await finger.lift()
  await chat.part('bubble-menu.quote').tap()
  await expect(chat.part('quote-bar')).toContainText('想了解岑老师')
})

test('a report of one’s own is chosen and talked about', async ({ page }) => {
  const chat = await ChatComposer.open(page)
  await chat.toolsToggle.tap()
  await chat.part('tool-action.report').tap()
  await page.getByTestId('select-report.row-select').first().tap()
  await page.getByTestId('select-report.cta').tap()
  await expect(chat.part('quote-bar')).toContainText('栖岩解象报告')
  await chat.write('这份怎么看')
  // The name of the report wasn't typed, so it can only be there if the quote went along with the
  // message.
  await expect(chat.messages.last()).toContainText('栖岩解象报告')
})

test('on a tablet, where ten reports leave nothing to scroll for, each one can be chosen', async ({
  page,
}) => {
  await page.setViewportSize({ width: 820, height: 1180 })
  const chat = await ChatComposer.open(page)
  await chat.toolsToggle.tap()
  await chat.part('tool-action.report').tap()
  const rows = page.getByTestId(/^select-report\.row-(locked|open)/)
  // Nothing has been scrolled yet. The first ten rows don't fill this height, so the second ten
  // have to come by themselves.
  await expect(rows).toHaveCount(20)
  // From here on scrolling does it: reaching the twentieth row brings the other 8, which makes 28.
  await rows.last().scrollIntoViewIfNeeded()
  await expect(rows).toHaveCount(28)
})

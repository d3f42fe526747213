/*
 * Drives the message actions of an open chat page and reads the outcome from the page's layer, the
 * stored scores and the toasts. Scores change in the store before the server has answered, so a
 * test about failure holds the answer back and looks at the state both before and after it comes.
 * Menus are compared with their whole list of actions, because a missing action matters as much as
 * one that is offered.
 */
import { expect, test, vi } from 'vitest'
import type { ChatStore } from '@/chat/engine/store/createChatStore.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { startChatPage } from '../testing/startChatPage.ts'

const RECT = { top: 0, bottom: 0, left: 0, width: 0 }
const QUOTE = { kind: 'message', authorRole: 'user', text: '旧话' } as const
const FAILURE = new HttpError('network', 'Failed to fetch')

async function openChat() {
  const app = await startChatPage()
  // The question comes first and its answer second, which is why the answer is read from index 1.
  app.server.remember('main', '问', '答')
  const chat = await app.open()
  const answer = app.state().chat.messages[1]
  if (!answer) throw new Error('no answer')
  return {
    app,
    answer,
    ...chat,
    // Both readers are functions: a value taken here would still be the old one after an action
    // has changed the state.
    scoreOf: () => app.state().feedbackScores[answer.id],
    layer: () => chat.page().layer,
  }
}

test('a second tap on the same thumb takes it back, and asks for no reasons', async () => {
  const { app, answer, messageActions, scoreOf, layer } = await openChat()
  messageActions.handleInlineAction('like', answer)
  // A like stores 5 and opens the feedback panel at once; nothing has been awaited yet.
  expect([scoreOf(), layer()?.kind]).toEqual([5, 'feedback'])
  messageActions.closeLayer()
  messageActions.handleInlineAction('like', answer)
  await app.settle()
  // The stored 5 is what a like would store again, so the second tap clears it to 0. No panel
  // follows, as that branch returns before it opens one.
  expect([scoreOf(), layer(), app.toasts]).toEqual([0, null, []])
})

test('a late failure takes back only the newest score, and only then is told', async () => {
  const { app, answer, feedback, scoreOf } = await openChat()
  const release = app.server.hold('submitChatFeedback')
  app.server.failOnce('submitChatFeedback', FAILURE)
  const first = feedback.setMessageFeedbackScore(answer.id, 1)
  // Held separately from the first call, so that the first can fail while the second is still on
  // its way.
  const releaseNext = app.server.hold('submitChatFeedback')
  const second = feedback.setMessageFeedbackScore(answer.id, 5)
  release()
  await first
  // The first call has failed, but 5 was given after it: undoing the 1 now would wipe out the
  // newer choice.
  expect([scoreOf(), app.toasts]).toEqual([5, []])
  app.server.fail('submitChatFeedback', FAILURE)
  releaseNext()
  await second
  // This time the newest score fails. The 1 that it had replaced comes back, and the user is told
  // once.
  expect([scoreOf(), app.toasts]).toEqual([1, ['打分未保存,请重试']])
})

test('a rating that failed can be given again', async () => {
  const { app, answer, feedback } = await openChat()
  const rating = { kind: 'rating', anchorId: answer.id, lean: 'up', source: 'thumbs' } as const
  app.server.failOnce('submitChatFeedback', FAILURE)
  await feedback.rateReport(rating, 4)
  // A failed rating must leave no mark here, or the report would count as done with and the second
  // try would have no place.
  expect(app.state().dismissedFeedbackIds).toEqual({})
  await feedback.rateReport(rating, 4)
  expect(app.state().dismissedFeedbackIds).toEqual({ [answer.id]: true })
})

test('a report offers thumbs only while it can be rated', async () => {
  const { app, answer, messageActions, layer } = await openChat()
  const offered = (locked = false) => {
    const reportOpenKey = { artifactId: 'a', ...(locked && { locked: true as const }) }
    const card = { id: 'card', kind: 'hepan', payload: { reportOpenKey } }
    app.state().hydrateMessageCards({ [answer.id]: [card] }, { replaceAxis: true })
    // A menu without actions isn't opened, so a former menu left standing would be read as the
    // result of this call.
    messageActions.closeLayer()
    messageActions.openReportCardMenu(answer, card, RECT)
    const menu = layer()
    return menu?.kind === 'menu' ? menu.actions : []
  }
  // The answer is neither eligible for a rating nor rated, so the thumbs are left out.
  expect(offered()).toEqual(['quote'])
  app.state().hydrateResonanceEligible([answer.id])
  expect(offered()).toEqual(['quote', 'like', 'dislike'])
  app.state().setFeedbackScore(answer.id, 4)
  // A score of 4 keeps the thumbs in the menu: they now lead to the toast below.
  expect(offered()).toEqual(['quote', 'like', 'dislike'])
  // The target has no rateAnchorId, which a report's thumb takes to mean that the rating has
  // already been given.
  messageActions.runMessageAction('like', { kind: 'report', message: answer, quote: null })
  expect(app.toasts).toEqual(['这份解读已经打过分啦'])
})

test('a report is known to be rated although its answer has gone on below it', async () => {
  const app = await startChatPage()
  // Both answers carry the key run-1, which is what ties the second to the report under the first.
  for (const text of ['报告写好了', '先看开头']) app.server.answerUnheard('main', text, 'run-1')
  app.server.remember('main', '谢谢')
  const { messageActions, page } = await app.open()
  const [said, last] = app.state().chat.messages
  if (!said || !last) throw new Error('no answer')
  const card = { id: 'card', kind: 'hepan', payload: { reportOpenKey: { artifactId: 'a' } } }
  const offered = () => {
    messageActions.openReportCardMenu(said, card, RECT)
    return page().layer
  }
  expect(offered()).toMatchObject({ actions: ['quote'] })
  // The score is stored with the second message while the card hangs on the first. The lookup goes
  // from the first message's run to the last message of that run and finds the 4 there.
  app.state().setFeedbackScore(last.id, 4)
  expect(offered()).toMatchObject({ actions: ['quote', 'like', 'dislike'] })
})

test('a line of the guided first chat has no thumbs, and can be quoted once the composer is back', async () => {
  const app = await startChatPage({ isNew: true })
  const { guide, messageActions, page } = await app.open()
  await vi.waitFor(() => expect(page().guide).not.toBeNull())
  const offered = () => {
    const [greeting] = app.state().chat.messages
    if (greeting) messageActions.openBubbleMenu(greeting, RECT)
    return page().layer
  }
  // While the guide is shown there is no room for a quote, and the greeting's id rules out the
  // thumbs.
  expect(offered()).toMatchObject({ actions: ['copy', 'voice'] })
  for (const chip of ['继续', '随便聊聊']) {
    // The chips appear as the app's clock moves on, so each attempt advances it by a second before
    // looking.
    await vi.waitFor(() => {
      app.clock.advance(1000)
      expect(page().guide?.chips).toContain(chip)
    })
    guide.pick(chip)
  }
  // With the guide gone the quote is back. The thumbs stay away, since the message keeps its guide
  // id.
  expect(offered()).toMatchObject({ actions: ['copy', 'voice', 'quote'] })
})

test('pictures can be quoted, but not copied', async () => {
  const { app, messageActions, layer } = await openChat()
  const [question] = app.state().chat.messages
  if (!question) throw new Error('no question')
  app.state().hydrateMessageImages({ [question.id]: [{ fileId: 'f' }] })
  // The images are found by the message's id, so a copy with another text will do. Without its
  // placeholder the text is empty, which removes the copy action.
  messageActions.openBubbleMenu({ ...question, text: '[图片: a.png]' }, RECT)
  expect(layer()).toMatchObject({ actions: ['quote'], target: { quote: { kind: 'image' } } })
})

test.each([
  { name: 'a question', prepare: (chat: ChatStore) => chat.requestComposerPrefill('这份怎么看？', 'report') },
  { name: 'a quote', prepare: (chat: ChatStore) => chat.setPendingQuote(QUOTE) },
])('the choice of reports gives way to $name that another page has prepared', async ({ prepare }) => {
  const { app, messageActions, layer } = await openChat()
  // A question that was pending before the choice opened must not close it; this one is there to
  // prove that.
  app.state().requestComposerPrefill('更早的问题', 'older')
  messageActions.selectReport()
  // Typing changes the store too, but the pending question is the same object as before, so the
  // layer stays.
  app.state().setComposing('半句')
  expect(layer()?.kind).toBe('reports')
  prepare(app.state())
  expect(layer()).toBeNull()
})

/*
 * Follows the user's answers to questions that the master asks in mid-conversation, from the
 * composer to `resolveInteractiveResult` and back when that fails. Plain answers go out at once,
 * while words for the hexagram wait on the phone for a confirmation, so several tests start a
 * second app with the same `phone`. The test server can fail, hold a request or lose its answer,
 * and `settle()` lets the work that is under way finish before the state is compared. Choices
 * tapped on a card come last.
 */
import { expect, test } from 'vitest'
import { frame, masterReply } from '@/chat/engine/testing/masterReply.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { type ChatApp, startChatPage } from '../testing/startChatPage.ts'

const LOST = new HttpError('network', 'Failed to fetch')
/**
 * A 404 means that the question is closed for good. After `LOST` it stays open and can be answered
 * again.
 */
const EXPIRED = new HttpError('http', 'HTTP 404', { status: 404 })
const EXPIRED_TEXT = '这一卦等候太久,已经歇下了 —— 重新起一卦吧'

type Chat = Awaited<ReturnType<ChatApp['open']>>

/**
 * Opens a chat with a question already pending. `request` overrides its fields: with
 * `ritualMinggua: true` it becomes the question for the hexagram. It is put straight into the
 * page's state, so the server reports no run for it unless a test calls `setRuns`.
 */
async function openChat(request: object = {}) {
  const app = await startChatPage()
  const chat = await app.open()
  app.state().setPendingAskInput({ toolUseId: 'ask', hint: '', responseKey: 'text', ...request })
  return { app, chat, answers: app.server.resolved }
}

test('what is typed answers the master, and stays in the conversation', async () => {
  const { app, chat, answers } = await openChat()
  await chat.write(' 上个月 ')
  await app.settle()
  // The answer arrives trimmed, under the key that `responseKey` names, and the same text shows in
  // the conversation.
  expect([answers.get('ask'), app.texts(), app.state().pendingAskInput]).toEqual([
    { text: '上个月' },
    ['上个月'],
    null,
  ])
  expect(app.server.calls).not.toContain('sendConversationMessage')
})

test.each([
  { name: 'fails, and can be sent again', error: LOST, toast: '提交失败,请重试', isAskedAgain: true },
  { name: 'comes too late', error: EXPIRED, toast: EXPIRED_TEXT, isAskedAgain: false },
])('an answer that $name goes back into the composer', async ({ error, toast, isAskedAgain }) => {
  const { app, chat } = await openChat()
  app.server.fail('resolveInteractiveResult', error)
  await chat.write('上个月')
  await app.settle()
  expect([app.texts(), app.state().composing, app.toasts]).toEqual([[], '上个月', [toast]])
  // In both cases the words are back in the composer, but only after the lost connection is there
  // still a question for them to answer.
  expect(app.state().pendingAskInput !== null).toBe(isAskedAgain)
})

test('an answer counts once, though nobody hears that it was taken', async () => {
  const { app, chat, answers } = await openChat()
  // The server takes the answer and only its reply is lost. One recorded answer, the text in place
  // and no toast show that the page counts it as delivered.
  app.server.loseAnswer('resolveInteractiveResult')
  await chat.write('上个月')
  await app.settle()
  expect([answers.size, app.texts(), app.toasts]).toEqual([1, ['上个月'], []])
})

test.each([
  { name: 'an answer', request: {}, typed: '', composing: '' },
  { name: 'the hexagram’s question', request: { ritualMinggua: true }, typed: '能成吗', composing: '能成吗' },
])(
  'a picture takes the place of $name: what is written next is a message',
  async ({ request, typed, composing }) => {
    const { app, chat, answers } = await openChat(request)
    app.state().dispatch({ type: 'RUN_START', runId: 'run' })
    if (typed) await chat.write(typed)
    app.pick(1)
    // Holds the message with the picture, so that the question can be set again while that message
    // is still on its way.
    const arrive = app.server.hold('sendConversationMessage')
    const picking = chat.pickImages()
    await app.settle()
    // Back from the pictures, the master asks once more.
    const { pendingAskInput, setPendingAskInput } = app.state()
    // The copy has the same content but is another object, so subscribers to `pendingAskInput`
    // hear of it as of a new question.
    setPendingAskInput(pendingAskInput && { ...pendingAskInput })
    arrive()
    await picking
    await app.settle()
    expect(app.state().composing).toBe(composing)
    await chat.write('你看看')
    // No answer has reached the server, although the question was set again: the words went out as
    // a message.
    expect([answers.size, app.texts().at(-1)]).toEqual([0, '你看看'])
  },
)

test.each([
  { name: 'leaves the page', leave: async (chat: Chat) => chat.close() },
  { name: 'goes to another conversation', leave: (chat: Chat) => chat.switchTo('other') },
])('whoever answers, $name and returns is asked again only if the answer fails', async ({ leave }) => {
  const { app, chat } = await openChat()
  app.server.conversations.push({ id: 'other' })
  // The server tells of the question until it has the answer.
  const pendingInteractives = [{ toolId: 'ask_input', toolUseId: 'ask', payload: {} }]
  app.server.setRuns({ runId: 'run', pendingInteractives })
  app.server.fail('resolveInteractiveResult', LOST)
  const release = app.server.hold('resolveInteractiveResult')
  await chat.write('上个月')
  await leave(chat)
  await app.open()
  await app.settle()
  // The server still lists the question, but its answer is on the way: the page must neither ask
  // again nor offer the words.
  expect([app.state().pendingAskInput, app.offered()]).toEqual([null, ['', undefined]])
  release()
  await app.settle()
  // Once the held answer fails, question and words are both back. The words are offered beside the
  // composer's text, which stays empty.
  expect([app.state().pendingAskInput?.toolUseId, app.offered()]).toEqual(['ask', ['', '上个月']])
})

test.each([
  { name: 'stays below its question', isWithdrawn: false, after: ['问', '哪一件事？', '能成吗', '好。'] },
  { name: 'stays, though the question is withdrawn', isWithdrawn: true, after: ['问', '能成吗'] },
])(
  'an answer $name when its author returns before the master has finished',
  async ({ isWithdrawn, after }) => {
    const app = await startChatPage()
    const chat = await app.open()
    await chat.write('问')
    const told = masterReply(['哪一件事？', '好。'], { mid: 'user-1' })
    const request = { toolId: 'ask_input', toolUseId: 'ask', runId: 'run-1' }
    // The reply is cut after seven frames and the question put behind them, so that the run stops
    // where the master waits.
    const beforeAnswer = [...told.slice(0, 7), frame('message.interactive_request', request)]
    app.server.streams[0]?.receive(...beforeAnswer)
    // The question has been read.
    app.clock.advance(5000)
    await chat.write('能成吗')
    chat.close()
    // For the withdrawn question the server reports no run when the page opens again.
    if (!isWithdrawn) app.server.setRuns({ runId: 'run-1' }, [{ runId: 'run-1', mid: 'user-1' }])
    await app.open()
    await app.settle()
    expect(app.texts()).toEqual(['问', '哪一件事？', '能成吗'])

    // The withdrawn run ends with a refusal instead of the rest of the reply. The master's '哪一件事？'
    // then disappears, but what the user wrote stays.
    const stop = frame('message.intervention', { runId: 'run-1', intervention: { mode: 'refuse' } })
    const rest = isWithdrawn ? [stop] : told.slice(7)
    // The second stream repeats the run from its first frame. Texts that are already shown must
    // not double, and '好。' belongs below the answer.
    app.server.streams[1]?.receive(...beforeAnswer, ...rest)
    app.server.streams[1]?.onDone()
    expect([app.texts(), app.server.streams.length]).toEqual([after, 2])
  },
)

test('words for the hexagram are joined, and sent once they are confirmed', async () => {
  const { app, chat, answers } = await openChat({ responseKey: 'question', ritualMinggua: true })
  await chat.write('这次能不能成')
  chat.extendLiuyaoQuestion()
  await chat.write('要多久')
  // Two texts have been written by now, and neither may reach the master before the confirmation.
  expect(answers.size).toBe(0)
  app.server.fail('resolveInteractiveResult', LOST)
  await chat.confirmLiuyaoQuestion()
  // A failed confirmation leaves the joined question in place, so it can be confirmed again
  // without typing.
  expect([app.toasts, app.state().pendingLiuyaoConfirm?.question]).toEqual([
    ['提交失败,请重试'],
    '这次能不能成，要多久',
  ])
  app.server.fail('resolveInteractiveResult', null)
  await chat.confirmLiuyaoQuestion()
  expect([answers.get('ask'), app.state().pendingAskInput]).toEqual([
    { question: '这次能不能成，要多久' },
    null,
  ])
  // The conversation shows the two texts as they were written, with the master's words between
  // them. Only the answer has them joined by '，'.
  expect(app.texts()).toEqual(['这次能不能成', '嗯，你接着说，把那桩事说周全。', '要多久'])
})

test('the question for the hexagram is there after a restart, until it is confirmed', async () => {
  const request = { toolId: 'liuyao.capture_question', toolUseId: 'ask', payload: { leadIn: '想问什么？' } }
  const before = await startChatPage()
  before.server.setRuns({ runId: 'run', pendingInteractives: [request] })
  await (await before.open()).write('这次能不能成')
  // The same `phone` stands for a restart: the words must come from what was stored there, as
  // nothing is typed before the check.
  const app = await startChatPage({ phone: before.phone })
  const chat = await app.open()
  await app.settle()
  expect(app.state().pendingLiuyaoConfirm?.question).toBe('这次能不能成')
  expect(app.state().composing).toBe('')
  await chat.write('要多久')
  // Back from another app, the master asks once more.
  chat.pageShown()
  await app.settle()
  // If the repeated question brought back only the words from before the restart, '要多久' would be
  // missing from the answer.
  await chat.confirmLiuyaoQuestion()
  expect(app.server.resolved.get('ask')).toEqual({ question: '这次能不能成，要多久' })

  // The confirmation has used up the stored words, so another start finds them neither as a
  // question nor in the composer.
  const last = await startChatPage({ phone: before.phone })
  await last.open()
  await last.settle()
  expect([last.state().pendingLiuyaoConfirm, last.state().composing]).toEqual([null, ''])
})

test('a question that is confirmed after a restart, but too late, is in the composer', async () => {
  const { app: before, chat } = await openChat({ ritualMinggua: true })
  await chat.write('这次能不能成')
  const app = await startChatPage({ phone: before.phone })
  const toolId = 'liuyao.capture_question'
  app.server.setRuns({ runId: 'run', pendingInteractives: [{ toolId, toolUseId: 'ask', payload: {} }] })
  const again = await app.open()
  await app.settle()
  app.server.streams.at(-1)?.onDone()
  // The words were typed in the earlier app, so those that return to the composer here are the
  // stored ones.
  app.server.fail('resolveInteractiveResult', EXPIRED)
  await again.confirmLiuyaoQuestion()
  expect([app.toasts, app.state().composing]).toEqual([[EXPIRED_TEXT], '这次能不能成'])
})

test.each([
  { name: 'returns to the composer', isConfirmed: false, composing: '这次能不能成' },
  { name: 'doesn’t return once it was confirmed', isConfirmed: true, composing: '' },
])(
  'a question that the master no longer waits for after a restart $name',
  async ({ isConfirmed, composing }) => {
    const { app: before, chat } = await openChat({ responseKey: 'question', ritualMinggua: true })
    await chat.write('这次能不能成')
    // The server never replies, so the confirmation is still open when the app ends, and awaiting
    // it would block the test. Nobody can tell whether the master got the question, so the words
    // aren't offered a second time.
    before.server.hold('resolveInteractiveResult')
    if (isConfirmed) void chat.confirmLiuyaoQuestion()
    const app = await startChatPage({ phone: before.phone })
    await app.open()
    await app.settle()
    expect(app.state().composing).toBe(composing)
  },
)

/**
 * Gives back the app and not the chat, as the `comeBack` functions below have to.
 */
async function openAgain(app: ChatApp) {
  await app.open()
  return app
}

test.each([
  { name: 'the confirmation comes too late', error: EXPIRED, comeBack: async (app: ChatApp) => app },
  {
    name: 'the confirmation failed, and the app has started anew',
    error: LOST,
    comeBack: async ({ phone }: ChatApp) => openAgain(await startChatPage({ phone })),
  },
  { name: 'the user left before confirming it', error: null, comeBack: openAgain },
])(
  'a question that the master no longer waits for is in the composer: $name',
  async ({ error, comeBack }) => {
    const { app: before, chat } = await openChat({ responseKey: 'question', ritualMinggua: true })
    await chat.write('这次能不能成')
    before.server.fail('resolveInteractiveResult', error)
    // Without an error nothing is confirmed at all: that is the user who left before doing so.
    if (error) await chat.confirmLiuyaoQuestion()
    const app = await comeBack(before)
    await app.settle()
    // All three ways end alike: the words are the user's own again, and nothing is left to
    // confirm.
    expect([app.state().composing, app.state().pendingLiuyaoConfirm]).toEqual(['这次能不能成', null])
  },
)

test('a choice is made once; one that failed can be made again', async () => {
  const { app, chat, answers } = await openChat()
  const [one, two] = ['一', '二'].map(label => ({ id: label, label }))
  if (!one || !two) throw new Error()
  app.server.fail('resolveInteractiveResult', LOST)
  await chat.pickAskChoice('card', one)
  // The failed choice is unmarked again; otherwise the card would look answered and the second try
  // below couldn't count.
  expect([app.state().pickedChoices, app.toasts]).toEqual([{}, ['提交选择失败,请重试']])
  app.server.fail('resolveInteractiveResult', null)
  // Both taps come before the server has replied. The first one, '二', counts for the server and on
  // the page, and the other is dropped.
  await Promise.all([chat.pickAskChoice('card', two), chat.pickAskChoice('card', one)])
  expect(answers.get('card')).toEqual({ chosen_option_id: '二', chosen_option_label: '二' })
  expect(app.state().pickedChoices).toEqual({ card: '二' })
})

test('a choice that the master no longer waits for stays as it was tapped', async () => {
  const { app, chat } = await openChat()
  app.server.fail('resolveInteractiveResult', EXPIRED)
  await chat.pickAskChoice('card', { id: 'one', label: '一' })
  // Unlike after a lost connection, the tapped option stays marked and no toast appears, since
  // choosing again would be of no use.
  expect([app.state().pickedChoices, app.toasts]).toEqual([{ card: 'one' }, []])
})

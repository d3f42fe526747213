/*
 * Drives a chat from startChat through its store operations and through stream frames, then checks
 * the state that is left. Both act on the same store, so several tests mix them to see history or
 * local messages arrive around a running or failed answer. Each test starts a chat of its own,
 * except the last one, which calls resonanceFeedbackTarget on a plain object.
 */
import { expect, test } from 'vitest'
import { resonanceFeedbackTarget } from '../../messages/resonanceFeedbackTarget.ts'
import { frame, masterReply, singleReply } from '../../testing/masterReply.ts'
import { startChat } from '../../testing/startChat.ts'

/**
 * Every record has the same createdAt, so the order expected below comes from the hydration mode
 * and not from time.
 */
const old = (id: string) => ({
  id,
  role: 'user' as const,
  text: id,
  createdAt: 1,
  fromHistory: true as const,
})
const idsOf = (chat: ReturnType<typeof startChat>) => chat.state().chat.messages.map(({ id }) => id)

test('history fills an idle conversation and clears its error', () => {
  const chat = startChat()
  // The error comes before any message, so the conversation is empty but has failed: history may
  // still fill it.
  chat.receive(frame('error', { message: '断了' }))
  expect(chat.state().hydrateMessages([old('b')], { mode: 'replace' })).toBe(true)
  expect(chat.state().chat).toMatchObject({ status: 'done', error: undefined })
  // Without a mode, history is refused once there are messages: 'b' is in place, so 'c' isn't
  // taken.
  expect(chat.state().hydrateMessages([old('c')])).toBe(false)
  chat.state().hydrateMessages([old('a'), old('b')], { mode: 'prepend' })
  expect(idsOf(chat)).toEqual(['a', 'b'])
  // An empty replacement leaves no messages, and then the status is idle, not done.
  chat.state().hydrateMessages([], { replace: true })
  expect(chat.state().chat.status).toBe('idle')
})

test('older messages arrive during an answer without cutting it', () => {
  const chat = startChat()
  const frames = singleReply(['先看', '卦象。'])
  chat.receive(...frames.slice(0, 3))
  expect(chat.state().hydrateMessages([old('a')], { mode: 'append' })).toBe(false)
  expect(chat.state().hydrateMessages([old('a')], { mode: 'prepend' })).toBe(true)
  expect(chat.state().chat).toMatchObject({ status: 'streaming', typingMessageIds: ['run-1'] })
  chat.receive(...frames.slice(3))
  // The text is whole, from both sides of the hydration: adding older messages must not drop what
  // was already received.
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  expect(idsOf(chat)).toEqual(['a', 'run-1'])
})

test('a failure stays told while older messages come, until its answer is found', () => {
  const chat = startChat()
  chat.say('今年如何')
  chat.receive(frame('error', { message: '断了' }))
  chat.state().hydrateMessages([old('a')], { mode: 'prepend' })
  expect(chat.state().chat).toMatchObject({ status: 'error', error: '断了' })
  // History repeats user-1, the question said above, and has an answer after it. The question
  // isn't doubled, and the answer settles the error.
  chat.state().hydrateMessages([old('user-1'), old('answer')], { mode: 'prepend' })
  expect(idsOf(chat)).toEqual(['a', 'user-1', 'answer'])
  expect(chat.state().chat).toMatchObject({ status: 'done', error: undefined })
})

test('cards of the history join those that came by stream, each once', () => {
  const chat = startChat()
  const card = (id: string, artifactId: string) => ({
    id,
    kind: 'hepan',
    payload: { deliverable: { artifactId } },
  })
  chat.state().hydrateMessages([old('a')], { replace: true })
  chat.state().hydrateMessageCards({ a: [card('1', 'x')], gone: [card('2', 'y')] })
  // Card 3 brings x, which 'a' already has through card 1, and card 4 brings y, which stands under
  // 'gone'. Neither is added.
  chat.state().hydrateMessageCards({ a: [card('3', 'x'), card('4', 'y')] })
  expect(chat.cardsOf('a')).toEqual(['1'])
  // With replaceAxis, y moves from 'gone' to 'a'. Card 1 stays, although this list doesn't name
  // it.
  chat.state().hydrateMessageCards({ a: [card('4', 'y')] }, { replaceAxis: true })
  expect(chat.state().messageCards).toMatchObject({ a: [{ id: '1' }, { id: '4' }] })
  expect(chat.cardsOf('gone')).toEqual([])
})

test('what another page leaves for the composer is taken once', () => {
  const { state } = startChat()
  state().requestComposerPrefill('关于这份报告', 'report')
  state().setPendingQuote({ kind: 'message', authorRole: 'user', text: '旧话' }, 'other')
  // Only the prefill has no conversation yet, so it gets c1; the quote already belongs to 'other'
  // and keeps it.
  state().claimNullBoundPendingsTo('c1')
  expect(state()).toMatchObject({
    pendingComposerPrefillConversationId: 'c1',
    pendingQuoteConversationId: 'other',
  })
  const prefill = state().pendingComposerPrefill
  // A lookalike with the same text and artifact takes nothing; the object read from the state
  // does, and is then gone.
  expect(state().consumeComposerPrefillIfCurrent({ text: '关于这份报告', artifactId: 'report' })).toBeNull()
  expect(prefill && state().consumeComposerPrefillIfCurrent(prefill)).toBe(prefill)
  expect(state().consumeComposerPrefill()).toBeNull()
  state().requestHepanPartner('s1')
  expect([state().consumeHepanPartner(), state().consumeHepanPartner()]).toEqual(['s1', null])
})

test('an older failed message never replaces a newer one', () => {
  const { state } = startChat()
  const retry = (seq: number, text: string) =>
    state().setPendingSendRetry({ text, seq, conversationId: 'c1' })
  retry(2, '新')
  retry(1, '旧')
  expect(state().pendingSendRetry?.text).toBe('新')
  // Sequence 1 is older than the waiting 2 and clears nothing; 2 itself does.
  state().clearPendingSendRetryIfSuperseded('c1', 1)
  expect(state().pendingSendRetry).not.toBeNull()
  state().clearPendingSendRetryIfSuperseded('c1', 2)
  expect(state().pendingSendRetry).toBeNull()
})

test('a late failure undoes only its own score', () => {
  const { state } = startChat()
  // Each score hands out a mark that revertFeedbackScore wants back. The second score outdates the
  // first mark, so that one undoes nothing.
  const first = state().beginFeedbackScore('m', 5)
  const second = state().beginFeedbackScore('m', 1)
  expect(state().revertFeedbackScore('m', first)).toBe(false)
  expect(state().feedbackScores).toEqual({ m: 1 })
  // The score disappears altogether; the earlier 5 doesn't return.
  expect(state().revertFeedbackScore('m', second)).toBe(true)
  expect(state().feedbackScores).toEqual({})
})

test('only the last sixteen stopped answers are remembered', () => {
  const { state } = startChat()
  // Twenty ids go in and the set keeps their order, so r0 to r3 fall out and r4 to r19 remain.
  for (let i = 0; i < 20; i++) state().noteRunUserAborted(`r${i}`)
  expect([...state().userAbortedRunIds]).toEqual(Array.from({ length: 16 }, (_, i) => `r${i + 4}`))
})

test("the app's own lines are typed like an answer", () => {
  const chat = startChat()
  const line = (id: string, text: string) => ({ id, role: 'avatar' as const, text, createdAt: 1 })
  chat.state().appendTypewriterMessage(line('a', '你好，我是'))
  chat.state().appendTypewriterMessage(line('b', '长'.repeat(300)))
  // The five characters of 'a' are typed out by now, the three hundred of 'b' aren't.
  chat.advance(1000)
  expect(chat.state().cannedTypingIds).toEqual(['b'])
  chat.state().notifyMessageRevealed('b')
  expect(chat.state().cannedTypingIds).toEqual([])
})

test("the app's own messages find their place, each once", () => {
  const chat = startChat()
  const line = (id: string) => ({ id, role: 'system' as const, text: id, createdAt: 1 })
  for (const id of ['a', 'b', 'a']) chat.state().appendLocalMessage(line(id))
  chat.state().insertMessageAfter('a', line('after a'))
  // An unknown anchor puts the message at the end. The next call names an id that is already
  // there, so 'b' stays where it was.
  chat.state().insertMessageAfter('nobody', line('last'))
  chat.state().insertMessageAfter('last', line('b'))
  expect(idsOf(chat)).toEqual(['a', 'after a', 'b', 'last'])
  chat.state().moveMessageToEnd('a')
  expect(idsOf(chat)).toEqual(['after a', 'b', 'last', 'a'])
})

test("the ritual's words return before its result, but not during an answer", () => {
  const chat = startChat()
  const replay = [{ beforeMessageId: 'b', narrations: [{ id: 'liuyao-1', text: '静心' }] }]
  chat.state().hydrateMessages([old('a'), old('b')], { replace: true })
  chat.receive(frame('run_start', { runId: 'r' }))
  chat.state().replayLiuyaoNarrations(replay)
  expect(idsOf(chat)).toEqual(['a', 'b'])
  chat.receive(frame('run_done', { runId: 'r' }))
  chat.state().replayLiuyaoNarrations(replay)
  chat.state().replayLiuyaoNarrations(replay)
  expect(idsOf(chat)).toEqual(['a', 'liuyao-1', 'b'])
})

test('a report that is paid for opens everywhere', () => {
  const { state } = startChat()
  const reportOpenKey = { artifactId: 'report', locked: true }
  state().hydrateMessageCards({ a: [{ id: '1', kind: 'bazi', payload: { reportOpenKey } }] })
  state().markReportUnlocked('report')
  expect(state().messageCards.a?.[0]?.payload).toEqual({
    reportOpenKey: { artifactId: 'report', locked: false },
  })
})

test('nobody is told of a change that changes nothing', () => {
  const chat = startChat()
  chat.receive(...masterReply(['先看卦象。']))
  chat.advance(5000)
  const before = chat.state()
  before.clearUserQueued('nobody')
  before.clearTailDraining('nobody')
  before.markAutoVoiceHandled('run-1:0')
  const marked = chat.state()
  marked.markAutoVoiceHandled('run-1:0')
  marked.markReportUnlocked('nothing')
  marked.hideRunOnDisconnect('run-1')
  marked.moveMessageToEnd('nobody')
  marked.dispatch({ type: 'MESSAGE_DELTA', id: 'nobody', delta: '晚' })
  // toBe compares the object itself, so even an equal copy of the state would fail here.
  expect(chat.state()).toBe(marked)
})

test('the user is asked about the last answer until they have answered', () => {
  const conversation = {
    streamingId: null,
    activeRunId: null,
    lastMessage: { id: 'm', role: 'avatar' as const },
    resonanceEligibleIds: ['m'],
    inlineCards: [],
    feedbackScores: { m: 0 },
    dismissedFeedbackIds: {},
    tailDrainingIds: [],
  }
  // A score of 0 still counts as unanswered. Each case below changes one field, and that alone is
  // enough not to ask.
  expect(resonanceFeedbackTarget(conversation)).toBe('m')
  expect(resonanceFeedbackTarget({ ...conversation, feedbackScores: { m: 4 } })).toBeUndefined()
  expect(resonanceFeedbackTarget({ ...conversation, tailDrainingIds: ['m'] })).toBeUndefined()
  expect(resonanceFeedbackTarget({ ...conversation, activeRunId: 'r' })).toBeUndefined()
})

/*
 * Feeds short lists of actions to the reducer and checks the state that comes out, with no store,
 * clock or stream involved. Most tests build a state with after() from the initial one, and some
 * pass the result to a second after() to look one step further. Where an action must be ignored,
 * toBe demands the very same state object; elsewhere toMatchObject looks only at the fields the
 * test is about.
 */
import { expect, test } from 'vitest'
import type { ChatMessageRecord } from '../messages/ChatMessageRecord.ts'
import type { ChatAction } from './ChatAction.ts'
import { type ChatState, initialChatState } from './ChatState.ts'
import { chatReducer } from './chatReducer.ts'

/**
 * An avatar's message with empty text and no run, unless fields, spread last, says otherwise. The
 * tests on empty messages and on messages without a run rely on these defaults.
 */
const said = (id: string, fields: Partial<ChatMessageRecord> = {}): ChatMessageRecord => ({
  id,
  role: 'avatar',
  text: '',
  createdAt: 1,
  ...fields,
})
const withdrawn = { kind: 'withhold', message: '换个说法', referrals: [] }

/**
 * Folds the actions from left to right, each working on the state the one before it left. reduce
 * also passes an index and the array, which the two-parameter reducer ignores.
 */
const after = (state: Partial<ChatState>, ...actions: ChatAction[]) =>
  actions.reduce(chatReducer, { ...initialChatState, ...state })
const ids = (state: ChatState) => state.messages.map(message => message.id)

test('two messages of one run take turns', () => {
  const both = after(
    {},
    { type: 'RUN_START', runId: 'r' },
    { type: 'MESSAGE_START', message: said('a', { runId: 'r' }) },
    { type: 'MESSAGE_START', message: said('b', { runId: 'r' }) },
    { type: 'MESSAGE_DELTA', id: 'a', delta: '先看' },
    { type: 'MESSAGE_DELTA', id: 'a', delta: '卦象' },
  )
  // The message that started last holds streamingId; text arriving for 'a' doesn't take it back.
  expect(both).toMatchObject({ streamingId: 'b', typingMessageIds: ['a', 'b'], activeRunId: 'r' })
  expect(both.messages[0]?.text).toBe('先看卦象')

  const one = after(both, { type: 'MESSAGE_END', id: 'b' })
  // Once 'b' has ended, streamingId falls back to the last id still typing.
  expect(one).toMatchObject({ status: 'streaming', streamingId: 'a', typingMessageIds: ['a'] })
  // 'a' had no MESSAGE_END, but the end of its run takes it out of typing, so nothing keeps the
  // status at streaming.
  expect(after(one, { type: 'RUN_DONE', runId: 'r' })).toMatchObject({ status: 'done', activeRunId: null })
})

test('what comes late or for nobody changes nothing', () => {
  const state = after({}, { type: 'MESSAGE_START', message: said('a', { runId: 'r' }) })
  const late: ChatAction[] = [
    { type: 'STREAM_DELTA', id: 'x', delta: '晚' },
    { type: 'MESSAGE_DELTA', id: 'x', delta: '晚' },
    { type: 'STREAM_DONE', id: 'x' },
    { type: 'MESSAGE_END', id: 'x' },
    { type: 'RUN_DONE', runId: 'x' },
    { type: 'CLEAR_ACTIVE_RUN', runId: 'x' },
    { type: 'CLEAR_RUN_CONTENT', runId: 'x' },
    { type: 'CLEAR_RECONNECTED_TYPING', runIds: new Set(['x']) },
  ]
  // Comparing by identity matters: an equal copy would fail here, because a new object counts as a
  // change.
  for (const action of late) expect(chatReducer(state, action), action.type).toBe(state)
})

test('an intervention keeps late frames out until the next turn', () => {
  const frozen = after(
    { messages: [said('old', { runId: 'r1', fromHistory: true })] },
    { type: 'MESSAGE_START', message: said('other', { runId: 'r2' }) },
    { type: 'MESSAGE_START', message: said('mine', { runId: 'r1' }) },
    { type: 'INTERVENTION', intervention: withdrawn, runId: 'r1' },
  )
  // 'old' belongs to the withdrawn run but came from history, and 'other' belongs to another run;
  // only 'mine' goes.
  expect(ids(frozen)).toEqual(['old', 'other'])
  // 'other' stays in the list but no longer streams: an intervention ends typing for every run.
  expect(frozen).toMatchObject({ status: 'done', streamingId: null, intervention: withdrawn })

  const ignored: ChatAction[] = [
    { type: 'STREAM_START', message: said('late') },
    { type: 'MESSAGE_START', message: said('late') },
    { type: 'RUN_START', runId: 'r1' },
    { type: 'ERROR', error: '断线' },
    { type: 'CLEAR_RUN_CONTENT', runId: 'r2' },
  ]
  for (const action of ignored) expect(chatReducer(frozen, action), action.type).toBe(frozen)

  expect(ids(after(frozen, { type: 'SYSTEM', message: said('note') }))).toContain('note')
  const next = after(frozen, { type: 'SEND', message: said('me', { role: 'user' }) })
  // The status is 'sending' and not 'streaming' because the intervention has already cleared
  // activeRunId.
  expect(next).toMatchObject({ status: 'sending', intervention: null })
})

test('an intervention without a run takes the running one with everything in flight', () => {
  const state = after(
    { messages: [said('shown', { runId: 'r' })], activeRunId: 'r', status: 'streaming' },
    { type: 'STREAM_START', message: said('typing') },
    { type: 'INTERVENTION', intervention: withdrawn },
  )
  // 'typing' has no run and goes because it is in flight; 'shown' is not in flight and goes
  // because it belongs to the active run.
  expect(ids(state)).toEqual([])
})

test('withdrawing a run leaves another one streaming', () => {
  const state = after(
    {},
    { type: 'MESSAGE_START', message: said('b', { runId: 'r2' }) },
    { type: 'MESSAGE_START', message: said('a', { runId: 'r1' }) },
    { type: 'CLEAR_RUN_CONTENT', runId: 'r1' },
  )
  expect(ids(state)).toEqual(['b'])
  // 'a' started last, so r1 was the active run. Clearing it leaves no active run, but 'b' still
  // types and that alone keeps the status.
  expect(state).toMatchObject({ status: 'streaming', streamingId: 'b', activeRunId: null })
  expect(after(state, { type: 'CLEAR_RUN_CONTENT', runId: 'r2' })).toMatchObject({
    status: 'done',
    messages: [],
  })
})

test('a finished replay stops the dots of messages that never got text', () => {
  const state = after(
    {},
    { type: 'MESSAGE_START', message: said('a', { runId: 'r', text: '有字' }) },
    { type: 'MESSAGE_START', message: said('b', { runId: 'r' }) },
    { type: 'CLEAR_RECONNECTED_TYPING', runIds: new Set(['r']) },
  )
  // 'b' held streamingId and had no text, so the stream passes back to 'a', which has some.
  expect(state).toMatchObject({ typingMessageIds: ['a'], streamingId: 'a' })
})

test('a new turn clears the whole error, a new run only its text', () => {
  const failed = after(
    {},
    { type: 'ERROR', error: '额度不足', code: 'BILLING_QUOTA_EXCEEDED', vars: { a: '1' } },
  )
  expect(failed).toMatchObject({ status: 'error', error: '额度不足' })
  const restarted = after(failed, { type: 'RUN_START', runId: 'r' })
  // The code outlives RUN_START, which resets only the error text, while SEND resets all error
  // fields.
  expect(restarted).toMatchObject({ error: undefined, errorCode: 'BILLING_QUOTA_EXCEEDED' })
  expect(after(failed, { type: 'SEND', message: said('me') })).toMatchObject({
    error: undefined,
    errorCode: undefined,
  })
})

test('a message that starts again keeps its place and loses its text', () => {
  // The restarted message comes first of two, so a version that removed and appended it would give
  // the texts in the wrong order.
  const list = [said('a', { text: '旧', fromHistory: true }), said('b', { text: '后' })]
  for (const type of ['STREAM_START', 'MESSAGE_START'] as const) {
    const state = after({ messages: list }, { type, message: said('a', { runId: 'r' }) })
    expect(
      state.messages.map(message => message.text),
      type,
    ).toEqual(['', '后'])
  }
})

/*
 * Feeds the chat store the frames of an answer, cuts them off at chosen points and tells them
 * again, then compares the visible texts, the stored messages and the state of the run. Frames
 * arrive live through receive or as a retelling through replay, and advance lets time pass so that
 * text waiting its turn can appear. The cut points are indexes into the generated frames, so a
 * changed frame order would shift what each slice contains. Where no time passes before an
 * expectation, the waiting itself is what is tested.
 */
import { expect, test, vi } from 'vitest'
import { visibleContentHash } from '@/shared/chat/visibleContentHash.ts'
import { frame, masterReply, singleReply } from '../testing/masterReply.ts'
import { startChat } from '../testing/startChat.ts'

/**
 * The message id and runId are set apart, so a stored answer can carry an id that differs from its
 * run.
 */
const fromHistory = (id: string, text: string, runId = 'run-1') => ({
  id,
  role: 'avatar' as const,
  text,
  createdAt: 1,
  runId,
  fromHistory: true as const,
})

test('a cut-off single answer is written anew in its place', () => {
  const chat = startChat()
  // Two frames come before the text, so slice(0, 4) ends after '卦象' and slice(0, 3) after '先看'.
  const frames = singleReply(['先看', '卦象', '。'])
  chat.receive(...frames.slice(0, 4))
  chat.advance(60)
  expect(chat.visibleTexts()).toEqual(['先看卦象'])

  // The shorter retelling leaves '先看', not '先看卦象': the text is started over, not appended to.
  chat.replay(...frames.slice(0, 3))
  chat.advance(60)
  expect(chat.visibleTexts()).toEqual(['先看'])
  // The second replay is cut off as well, and a third one tells it to the end.
  chat.replay(...frames)
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  expect(chat.state().runNeedsReconcileOnEof('run-1')).toBe(false)
})

// With 'run-1' the message id equals the run id; with 'other-id' only its runId field ties it to
// the replayed run.
test.each(['run-1', 'other-id'])('a single answer of the history (%s) is not doubled', id => {
  const chat = startChat()
  chat.state().hydrateMessages([fromHistory(id, '先看卦象。')], { replace: true })
  chat.replay(...singleReply(['先看', '卦象。']))
  expect(chat.state().chat.messages.map(message => message.text)).toEqual(['先看卦象。'])
  expect(chat.state().verdictSettledRevision).toBe(1)
  chat.state().finalizeReconnectedRuns(new Set(['run-1']))
  expect(chat.state().chat).toMatchObject({ status: 'done', activeRunId: null })
})

test('the opening of a replay changes no message', () => {
  const chat = startChat()
  chat.state().hydrateMessages([fromHistory('run-1:0', '先看卦象。')], { replace: true })
  // These three frames come before any message starts, so the run becomes active while nothing
  // streams and the stored message keeps its id.
  chat.replay(...masterReply(['先看卦象。']).slice(0, 3))
  expect(chat.state().chat).toMatchObject({ activeRunId: 'run-1', streamingId: null })
  expect(chat.state().chat.messages.map(({ id }) => id)).toEqual(['run-1:0'])
})

test('a replay in several messages ends with what the server confirmed', () => {
  const chat = startChat()
  const frames = masterReply(['先看卦象。', '再看动爻。', '宜守。'])
  // The connection breaks while the second message is still being collected.
  chat.receive(...frames.slice(0, 9))
  chat.replay(...frames)
  chat.advance(10_000)
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '再看动爻。', '宜守。'])
  expect(chat.state().verdictSettledRevision).toBe(1)
  expect(chat.state().chat.status).toBe('done')
})

test('a message that starts again while it is read is written to its end', () => {
  const chat = startChat()
  const frames = masterReply(['先看卦象。'])
  // The message is complete but unconfirmed here. The replay then stops after its first piece, at
  // index 4, and the frames from index 5 on must continue that same text.
  chat.receive(...frames.slice(0, -2))
  chat.replay(...frames.slice(0, 5))
  chat.advance(1000)
  expect(chat.visibleTexts()).toEqual(['先看'])
  chat.replay(...frames.slice(5))
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
})

test('what waits to be shown appears in its order, however slow a replay is', () => {
  const chat = startChat()
  const texts = ['先看卦象。', '再看动爻。', '宜守。']
  const frames = masterReply(texts)
  // Three opening frames, four for the first message, then the start and first piece of the second
  // make 3 + 4 + 2 = 9.
  const middleOfSecond = 9
  chat.receive(...frames.slice(0, -2))
  chat.replay(...frames.slice(0, middleOfSecond))
  chat.advance(700)
  // The replay is only halfway through the second message, yet it stands there whole while the
  // third one still waits.
  expect(chat.visibleTexts()).toEqual(texts.slice(0, 2))
  chat.replay(...frames.slice(middleOfSecond))
  chat.advance(5000)
  expect(chat.visibleTexts()).toEqual(texts)
  expect(chat.state().verdictSettledRevision).toBe(1)
})

test('the end of a run waits for the message that a replay writes anew', () => {
  const chat = startChat()
  const frames = masterReply(['先看卦象。', '再看动爻。'])
  chat.receive(...frames.slice(0, -1))
  chat.replay(...frames.slice(0, 5))
  chat.advance(10_000)
  chat.replay(...frames.slice(5))
  chat.advance(10_000)
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '再看动爻。'])
  expect(chat.state()).toMatchObject({ verdictSettledRevision: 1, chat: { status: 'done' } })
})

// Each cut ends after the first piece of text: three opening frames, a message start and a piece
// make 5, while two opening frames and a piece make 3.
test.each([
  { form: 'in several messages', frames: masterReply(['先看卦象。', '再看动爻。']), cut: 5 },
  { form: 'in a single message', frames: singleReply(['先看卦象。', '再看动爻。']), cut: 3 },
])('an answer $form that was confirmed is never written anew', ({ frames, cut }) => {
  const chat = startChat()
  chat.receive(...frames)
  chat.advance(5000)
  // Taken before the replay, so the deep comparison notices an emptied text as well as an added
  // message.
  const { messages } = chat.state().chat
  chat.replay(...frames.slice(0, cut))
  chat.advance(5000)
  expect(chat.state().chat.messages).toEqual(messages)
})

test('an answer that is confirmed in the end is part of the history, though it was withdrawn before', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const chat = startChat()
  const frames = masterReply(['先看卦象。'])
  chat.receive(...frames.slice(0, -1))
  chat.advance(5000)
  // In the ledger commitRun skips a run that is already committed, and retractRun makes it forget
  // the run, so a withdrawn answer can enter the history again.
  chat.state().hideRunOnDisconnect('run-1')
  expect(chat.history).toEqual([])
  chat.replay(...frames)
  chat.advance(5000)
  expect(chat.history).toEqual(['run-1:0'])
})

test('blocks of a run count once, though a replay names them again', () => {
  const chat = startChat()
  // The hash covers a single 'd1'. The ledger's noteBlockDigest appends without looking for
  // duplicates, so two tellings with no forgetBlockDigests between them would give ['d1', 'd1'],
  // which is not the list hashed here.
  const contentHash = visibleContentHash(['先看卦象。'], [], ['d1'])
  const frames = masterReply(['先看卦象。'], { contentHash })
  const call = { id: 'call', name: 'memory.search', runId: 'run-1', blockDigest: 'd1' }
  chat.receive(...frames.slice(0, 3), frame('message.tool_call', call))
  chat.replay(...frames.slice(0, 3), frame('message.tool_call', call), ...frames.slice(3))
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  expect(chat.state().verdictSettledRevision).toBe(1)
})

test('all replays end together: what waits is shown at once', () => {
  const chat = startChat()
  // No time passes and the last two frames are left out, so only finalizeReconnectedRuns can bring
  // the other two messages out.
  chat.replay(...masterReply(['先看卦象。', '再看动爻。', '宜守。']).slice(0, -2))
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  chat.state().finalizeReconnectedRuns(new Set(['run-1']))
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '再看动爻。', '宜守。'])
  expect(chat.state().chat).toMatchObject({ activeRunId: null, status: 'done' })
})

test('an answer that is told again stays behind the earlier one that is still being read', () => {
  const chat = startChat()
  chat.receive(...masterReply(['先看卦象。', '再看动爻。']))
  chat.replay(...masterReply(['你问的人，', '也在想你。'], { runId: 'run-2' }))
  // Closing run-2 shows everything at once, but the waiting second message of run-1 must still
  // come before both texts of run-2.
  chat.state().finalizeReconnectedRuns(new Set(['run-2']))
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '再看动爻。', '你问的人，', '也在想你。'])
})

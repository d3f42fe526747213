/*
 * Plays server frames into a whole chat and checks what the reader sees at which moment. Replies
 * come in two shapes: masterReply gives several messages that appear one after the other with a
 * reading pause, singleReply one message whose text grows in place. chat.receive delivers frames
 * at once and chat.advance moves time in milliseconds, so the exact limits are tested by stopping
 * one millisecond short. Message ids are the run id plus ':' and a position, or the bare run id
 * for a single reply.
 */
import { expect, test, vi } from 'vitest'
import { frame, masterReply, singleReply } from '../testing/masterReply.ts'
import { startChat } from '../testing/startChat.ts'

test('the master writes one message after the other', () => {
  const chat = startChat()
  chat.say('今年如何')
  chat.receive(...masterReply(['先看卦象。', '再看动爻。']))
  // Both messages have arrived, but the second waits until the first has had its pause.
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  chat.advance(700)
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '再看动爻。'])
  // The first message has ended with visible text, so it is listed for the typewriter while the
  // second is already streaming.
  expect(chat.state()).toMatchObject({ chat: { status: 'streaming' }, tailDrainingIds: ['run-1:0'] })
  chat.advance(700)
  expect(chat.state().chat).toMatchObject({ status: 'done', activeRunId: null, typingMessageIds: [] })
  expect(chat.history).toContain('run-1:1')
})

test('each pause fits the message before it', () => {
  const chat = startChat()
  const [short, long] = ['一'.repeat(10), '二'.repeat(100)]
  chat.receive(...masterReply([short, long]))
  // Ten characters hold the next message back for 850 ms, a hundred hold the end back for 4200.
  // The last message gets its pause too, so the status turns 'done' only after both.
  chat.advance(849)
  expect(chat.visibleTexts()).toEqual([short])
  chat.advance(1)
  expect(chat.visibleTexts()).toEqual([short, long])
  chat.advance(4199)
  expect(chat.state().chat.status).toBe('streaming')
  chat.advance(1)
  expect(chat.state().chat.status).toBe('done')
})

test('a message that is long in coming still gets its pause', () => {
  const chat = startChat()
  const frames = masterReply(['先看卦象。', '再看动爻。'])
  // The remaining frames come 600 ms later, and the first message still streams for 700 ms from
  // then, until 1300 in all. Time spent waiting for the server doesn't count as reading time.
  chat.receive(...frames.slice(0, 10))
  chat.advance(600)
  chat.receive(...frames.slice(10))
  chat.advance(699)
  expect(chat.state()).toMatchObject({ chat: { streamingId: 'run-1:0' } })
  chat.advance(1)
  expect(chat.state()).toMatchObject({ chat: { streamingId: 'run-1:1' } })
})

test('a reader who is done waits no longer', () => {
  const chat = startChat()
  chat.receive(...masterReply(['先看卦象。', '再看动爻。']))
  // No time passes in this test: the report from the reader alone ends the pause.
  chat.state().notifyMessageRevealed('run-1:0')
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '再看动爻。'])
  // The first message is in the list although it was reported as revealed, because ending a
  // message with visible text puts it there.
  expect(chat.state().tailDrainingIds).toEqual(['run-1:0'])
  chat.state().notifyMessageRevealed('run-1:1')
  expect(chat.state().chat.status).toBe('done')
})

test('a blank message is never shown and holds nothing up', () => {
  const chat = startChat()
  chat.receive(...masterReply(['先看卦象。', '']))
  // 700 ms is the pause of the first message alone; the blank one adds none.
  chat.advance(700)
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  expect(chat.state().chat.status).toBe('done')
})

test('two runs share one queue and complete each for itself', () => {
  const chat = startChat()
  chat.receive(
    ...masterReply(['甲一。', '甲二。'], { runId: 'a' }),
    ...masterReply(['乙一。'], { runId: 'b' }),
  )
  // The runs don't interleave: everything from 'a' comes before 'b'.
  chat.advance(10_000)
  expect(chat.visibleTexts()).toEqual(['甲一。', '甲二。', '乙一。'])
  expect(chat.state().chat).toMatchObject({ status: 'done', activeRunId: null })
})

test('the text of a single message arrives sixty milliseconds at a time', () => {
  const chat = startChat()
  const [negotiated, start, first, second, ...end] = singleReply(['先看', '卦象'])
  // Destructured elements may be undefined for the type checker. The check narrows them, and
  // reports a change in the helper's frames clearly.
  if (!negotiated || !start || !first || !second) throw new Error('frames are missing')
  chat.receive(negotiated, start, first)
  chat.advance(59)
  expect(chat.visibleTexts()).toEqual([])
  // The second piece arrives at 59 ms and doesn't restart the interval, so both appear together at
  // 60.
  chat.receive(second)
  chat.advance(1)
  expect(chat.visibleTexts()).toEqual(['先看卦象'])
  chat.receive(...end)
  expect(chat.state().chat.status).toBe('done')
  // A single reply is stored under the run id itself, which finishAssistantMessage takes as the
  // default run.
  expect(chat.history).toEqual(['run-1'])
  expect(chat.state().verdictSettledRevision).toBe(1)
})

test('an answer goes on when the next one has begun, or the one before is still being read', () => {
  const chat = startChat()
  const [first, second] = [
    singleReply(['先看', '卦象。']),
    singleReply(['再看', '动爻。'], { runId: 'run-2' }),
  ]
  // Three frames bring the first answer as far as its first piece of text, so it is still open
  // when run-2 begins.
  chat.receive(...masterReply(['静心。'], { runId: 'run-0' }), ...first.slice(0, 3))
  chat.advance(1000)
  // The rest of run-1 comes after the start of run-2 and must still reach its own message. No time
  // passes afterwards: finishing flushes the buffers.
  chat.receive(...second.slice(0, 3), ...first.slice(3), ...second.slice(3))
  expect(chat.visibleTexts()).toEqual(['静心。', '先看卦象。', '再看动爻。'])
  expect(chat.history).toEqual(expect.arrayContaining(['run-0:0', 'run-1', 'run-2']))
  expect(chat.state().chat).toMatchObject({ status: 'done', typingMessageIds: [] })
})

test('text for another message than the one being written is dropped', () => {
  const chat = startChat()
  chat.receive(frame('message.start', { runId: 'a' }), frame('delta', { runId: 'b', text: '错' }))
  // A delta without a runId goes to the message being written; the one naming run 'b' found no
  // such message.
  chat.receive(frame('delta', { text: '对' }))
  chat.advance(60)
  expect(chat.visibleTexts()).toEqual(['对'])
})

test('an answer that the server did not confirm disappears, with its history', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const chat = startChat()
  chat.say('今年如何')
  // A well-formed hash that doesn't match the text.
  const frames = masterReply(['先看卦象。'], { contentHash: 'a'.repeat(64) })
  // The last frame, which carries the confirmation, is held back. Until it comes the answer is
  // shown and already in the history.
  chat.receive(...frames.slice(0, -1))
  chat.advance(5000)
  expect(chat.history).toContain('run-1:0')
  chat.receive(...frames.slice(-1))
  expect(chat.visibleTexts()).toEqual([])
  expect(chat.history).toEqual([])
  // Only the answer is withdrawn; the user's question stays.
  expect(chat.state().chat.messages.map(({ id }) => id)).toEqual(['user-1'])
  expect(warn).toHaveBeenCalledWith(expect.stringContaining('visible-hash mismatch(run=run-1)'))
})

test('a hash that can not be checked leaves the answer alone', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const chat = startChat()
  chat.receive(...masterReply(['先看卦象。'], { contentHash: 'crc32:1234' }))
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  // An unknown kind of hash proves nothing against the answer, so the run counts as settled.
  expect(chat.state().runNeedsReconcileOnEof('run-1')).toBe(false)
})

test('a confirmation of another version keeps the answer provisional', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const chat = startChat()
  const frames = masterReply(['先看卦象。'])
  // The hash doesn't match either, but here the answer is not withdrawn at once: it stays
  // unconfirmed and goes only when the connection is lost.
  const ack = { runId: 'run-1', contentHash: 'a'.repeat(64), contentRevision: 1, schemaVersion: 2 }
  chat.receive(...frames.slice(0, -1), frame('commit_ack', ack))
  expect(chat.state().runNeedsReconcileOnEof('run-1')).toBe(true)
  chat.state().hideRunOnDisconnect('run-1')
  expect(chat.visibleTexts()).toEqual([])
})

test('sources and suggestions wait for the last message, and count once however often they come', () => {
  const chat = startChat()
  const citations = [
    { n: 2, label: '周易' },
    { n: 1, label: '论语' },
  ]
  const frames = masterReply(['先看卦象。', '再看动爻。'], { citations })
  // Placed before the last two frames, so the suggestions arrive while the second message is still
  // waiting.
  frames.splice(-2, 0, frame('message.suggestions', { runId: 'run-1', suggestions: ['继续'] }))
  // Entries filed under the run id itself are skipped; what counts is whether any are attached to
  // a message.
  const belowMessages = () =>
    [...chat.state().citations, ...chat.state().suggestions].filter(({ messageId }) => messageId !== 'run-1')

  chat.receive(...frames)
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  expect(belowMessages()).toEqual([])

  const settled = [
    { messageId: 'run-1:1', items: citations },
    { messageId: 'run-1:1', options: ['继续'] },
  ]
  chat.advance(5000)
  expect(belowMessages()).toMatchObject(settled)
  // The same frames again must not double the entries or move them to another message.
  chat.replay(...frames)
  chat.advance(5000)
  expect(belowMessages()).toMatchObject(settled)
})

test('sources and suggestions that nobody could read are left out', () => {
  const chat = startChat()
  const source = { n: 1, label: '周易' }
  const below = (citations: unknown, suggestions: unknown) => [
    frame('message.citations', { runId: 'run-1', citations }),
    frame('message.suggestions', { runId: 'run-1', suggestions }),
  ]
  chat.receive(
    ...masterReply(['先看卦象。']).slice(0, -2),
    ...below([null, '论语', { n: '2', label: '论语' }, { n: 3 }, source], [null, '继续', {}, ' ', '继续']),
  )
  expect(chat.state().citations).toEqual([{ messageId: 'run-1:0', items: [source] }])
  expect(chat.state().suggestions).toMatchObject([{ messageId: 'run-1:0', options: ['继续'] }])
  // A payload that isn't a list counts as an empty one and replaces what was there before.
  chat.receive(...below(source, '继续'))
  expect(chat.state()).toMatchObject({ citations: [], suggestions: [] })
})

test('spoken clips are played in their order, each once', () => {
  const chat = startChat()
  const clip = (seq: number, url: string) =>
    frame('message.voice_ready', { runId: 'run-1', sessionId: 's', voice: { seq, url } })
  // The clips are sorted by seq, not by arrival, and a second clip with seq 1 replaces the first:
  // 'c' takes the place of 'b'.
  chat.receive(clip(1, 'b'), clip(0, 'a'), clip(1, 'c'))
  expect(chat.state().voiceClips).toEqual([
    { seq: 0, url: 'a', runId: 'run-1', sessionId: 's' },
    { seq: 1, url: 'c', runId: 'run-1', sessionId: 's' },
  ])
})

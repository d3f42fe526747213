import { expect, test } from 'vitest'
import { visibleContentHash } from '@/shared/chat/visibleContentHash.ts'
import { frame, masterReply, singleReply } from '../testing/masterReply.ts'
import { startChat } from '../testing/startChat.ts'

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
  const frames = singleReply(['先看', '卦象', '。'])
  chat.receive(...frames.slice(0, 4))
  chat.advance(60)
  expect(chat.visibleTexts()).toEqual(['先看卦象'])

  chat.replay(...frames.slice(0, 3))
  chat.advance(60)
  expect(chat.visibleTexts()).toEqual(['先看'])
  // The second replay is cut off as well, and a third one tells it to the end.
  chat.replay(...frames)
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  expect(chat.state().runNeedsReconcileOnEof('run-1')).toBe(false)
})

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
  chat.receive(...frames.slice(0, -2))
  chat.replay(...frames.slice(0, 5))
  chat.advance(1000)
  expect(chat.visibleTexts()).toEqual(['先看'])
  chat.replay(...frames.slice(5))
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
})

test('a slow replay takes over what waits to be shown', () => {
  const chat = startChat()
  const frames = masterReply(['先看卦象。', '再看动爻。'])
  const middleOf = (seq: number) => 5 + 4 * seq
  chat.receive(...frames.slice(0, -2))
  chat.replay(...frames.slice(0, middleOf(0)))
  chat.advance(400)
  chat.replay(...frames.slice(middleOf(0), middleOf(1)))
  chat.advance(5000)
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  chat.replay(...frames.slice(middleOf(1)))
  chat.advance(5000)
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '再看动爻。'])
  expect(chat.state().verdictSettledRevision).toBe(1)
})

test('a replay beside another answer waits for its turn and withdraws nothing', () => {
  const chat = startChat()
  const frames = singleReply(['先看', '卦象。'])
  chat.receive(...frames.slice(0, 3))
  chat.advance(60)
  chat.receive(
    frame('message.start', { runId: 'run-2' }),
    frame('delta', { runId: 'run-2', text: '另一件事' }),
  )
  chat.replay(...frames)
  chat.advance(60)
  expect(chat.visibleTexts()).toEqual(['先看', '另一件事'])
  expect(chat.state().runNeedsReconcileOnEof('run-1')).toBe(true)
  chat.receive(frame('message.complete', { runId: 'run-2' }))
  chat.replay(...frames)
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '另一件事'])
})

test('blocks of a run count once, though a replay names them again', () => {
  const chat = startChat()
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
  chat.replay(...masterReply(['先看卦象。', '再看动爻。', '宜守。']).slice(0, -2))
  expect(chat.visibleTexts()).toEqual(['先看卦象。'])
  chat.state().finalizeReconnectedRuns(new Set(['run-1']))
  expect(chat.visibleTexts()).toEqual(['先看卦象。', '再看动爻。', '宜守。'])
  expect(chat.state().chat).toMatchObject({ activeRunId: null, status: 'done' })
})

/*
 * Feeds parsed frames to the app's own chat store and observes the query cache: which answers the
 * history holds and which report lists turn stale. Store and cache are single instances shared by
 * both tests, and the first one ends with a logout that clears the chat and its history.
 */
import { expect, test, vi } from 'vitest'
import { logoutReset } from '@/state/logout.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { parseStreamEvent } from './stream/parseStreamEvent.ts'
import { frame, singleReply } from './testing/masterReply.ts'
import { useChatStore } from './useChatStore.ts'

/**
 * Undefined when no history is cached, which the test tells apart from an empty one.
 */
const historyIds = () =>
  queryClient.getQueryData<{ id: string }[]>(queryKeys.history('conversation-1'))?.map(({ id }) => id)

function receive(frames: ReturnType<typeof singleReply>) {
  for (const frame of frames) {
    const event = parseStreamEvent(frame)
    if (event) useChatStore.getState().applyStreamEvent(event, { streamKey: 'user-1' })
  }
}

test('answers enter and leave the cached history, and a logout leaves nothing', () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  // The given hash doesn't belong to the text. Its acknowledgement is the last frame and is held
  // back below, so that a second answer can finish in between.
  const frames = singleReply(['先看卦象。'], { contentHash: 'a'.repeat(64) })
  receive(frames.slice(0, -1))
  receive(singleReply(['好。'], { runId: 'run-2' }))
  // The first answer is already in the history although its acknowledgement hasn't arrived.
  expect(historyIds()).toEqual(['run-1', 'run-2'])
  // The late mismatch withdraws run-1 alone; run-2 has to stay.
  receive(frames.slice(-1))
  expect(historyIds()).toEqual(['run-2'])

  logoutReset()
  expect(historyIds()).toBeUndefined()
  expect(useChatStore.getState().chat.messages).toEqual([])
})

test('a report that arrives makes the lists stale that count it', () => {
  const counting = [
    queryKeys.myReportsPreview(3),
    queryKeys.subjectReportsInfinite('mother', 10),
    queryKeys.subjectsContacts(),
    queryKeys.reportCardBalance(),
  ]
  const staleOnes = () => counting.filter(key => queryClient.getQueryState(key)?.isInvalidated)
  // Without an entry a key has no query state, and so could never show up as stale.
  for (const key of counting) queryClient.setQueryData(key, {})
  receive(singleReply(['好。']))
  // A plain answer leaves the lists fresh, so what is stale below comes from the tool result.
  expect(staleOnes()).toEqual([])
  const deliverable = { skillName: 'skill.hepan', artifactId: 'report' }
  receive([frame('message.tool_result', { id: 't', runId: 'run-1', ok: true, data: { deliverable } })])
  expect(staleOnes()).toEqual(counting)
})

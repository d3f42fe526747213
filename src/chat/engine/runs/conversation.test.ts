/*
 * Covers what happens to a conversation when its stream fails, when an answer names another
 * conversation, and when its history might be loaded. Recovery is judged from the kind of error,
 * the runs served so far and the attempts already spent on each.
 */
import { expect, test } from 'vitest'
import {
  decideConversationHydration,
  isCurrentConversation,
  targetsCurrentConversation,
} from './conversationGuards.ts'
import { decideStreamRecovery } from './decideStreamRecovery.ts'

test.each([
  { name: 'a refusal is told', errKind: 'http', served: ['a'], tried: 0, action: 'passthrough' },
  { name: 'a loss before any run is told', errKind: 'timeout', served: [], tried: 0, action: 'passthrough' },
  { name: 'a loss is recovered', errKind: 'network', served: ['a'], tried: 1, action: 'reconnect' },
  { name: 'but not for ever', errKind: 'timeout', served: ['a'], tried: 2, action: 'terminal' },
] as const)('$name', ({ errKind, served, tried, action }) => {
  // Gives every served run the same number of tries; with no served run the map is empty.
  const attempts = new Map(served.map(runId => [runId, tried]))
  expect(decideStreamRecovery({ errKind, servedRunIds: served, attempts }).action).toBe(action)
})

test('only the runs with attempts left are opened again', () => {
  const attempts = new Map([['a', 2]])
  // Run 'a' has used its two attempts, while 'b' is missing from the map and counts as untried.
  expect(decideStreamRecovery({ errKind: 'timeout', servedRunIds: ['a', 'b'], attempts })).toEqual({
    action: 'reconnect',
    runIds: ['b'],
  })
})

test('unknown conversations are never the same', () => {
  // The two empty strings are equal, but an empty id names nothing.
  expect(isCurrentConversation('', '')).toBe(false)
  expect(targetsCurrentConversation(undefined, 'a')).toBe(true)
  expect(targetsCurrentConversation('b', 'a')).toBe(false)
})

test('a conversation that has just begun is not loaded over its first turn', () => {
  const state = {
    hasDraftSession: false,
    conversationId: 'c',
    workspaceId: 'w',
    hasToken: true,
    pendingFirstTurnConvId: null,
  }
  expect(decideConversationHydration(state)).toBe('hydrate')
  // Loading now could overwrite the first message, which is still on its way.
  expect(decideConversationHydration({ ...state, pendingFirstTurnConvId: 'c' })).toBe('reset-only')
  expect(decideConversationHydration({ ...state, hasDraftSession: true })).toBe('skip')
  expect(decideConversationHydration({ ...state, hasToken: false })).toBe('skip')
})

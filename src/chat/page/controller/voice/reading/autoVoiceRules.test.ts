/*
 * Checks which rule decideAutoVoiceEnqueue lets win, by changing a few facts at a time of a
 * finished, new message that would otherwise be enqueued.
 */
import { expect, test } from 'vitest'
import { type AutoVoiceFacts, decideAutoVoiceEnqueue } from './autoVoiceRules.ts'

const finished: AutoVoiceFacts = {
  alreadyHandled: false,
  stillProducing: false,
  isReconnectReplay: false,
  isComplete: () => true,
  isCurrentReply: false,
  alreadyQueued: false,
  createdAt: 2000,
  activatedAt: 1000,
}

// Rows with several facts pin the order of the rules. Created at 1000 and activated at 1000 is
// old, as only strictly later counts, and NaN fails that comparison too.
test.each<[string, Partial<AutoVoiceFacts>]>([
  ['skip-handled', { alreadyHandled: true, isReconnectReplay: true }],
  ['suppress-replay', { isReconnectReplay: true, isComplete: () => false }],
  ['defer-incomplete', { isReconnectReplay: true, stillProducing: true, isComplete: () => false }],
  ['suppress-history', { createdAt: 1000 }],
  ['suppress-history', { createdAt: Number.NaN, alreadyQueued: true }],
  ['enqueue', { createdAt: 1000, isCurrentReply: true }],
  ['skip-queued', { alreadyQueued: true }],
  ['enqueue', {}],
])('%s: %o', (decision, facts) => {
  expect(decideAutoVoiceEnqueue({ ...finished, ...facts })).toBe(decision)
})

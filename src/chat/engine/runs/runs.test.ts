/*
 * Exercises the tracker of unconfirmed runs, the sorting of pending runs and the reconnect delays.
 * Times are passed in as plain numbers, so no clock has to be faked.
 */
import { expect, test } from 'vitest'
import { classifyPendingJobs, nextReconnectBackoff } from './backgroundRuns.ts'
import { createProvisionalTracker } from './provisionalTracker.ts'

test('a run is armed whichever comes first, the agreement or the run', () => {
  const tracker = createProvisionalTracker()
  tracker.noteStreamRun('early', 'r1')
  tracker.markStreamNegotiated('early')
  tracker.markStreamNegotiated('late')
  tracker.noteStreamRun('late', 'r2')
  tracker.noteStreamRun('plain', 'r3')
  // The methods can be passed on detached because they close over the tracker's sets and don't use
  // `this`.
  expect(['r1', 'r2', 'r3'].map(tracker.isRunArmed)).toEqual([true, true, false])

  tracker.onCommitAck({ runId: 'r1', contentHash: 'ab' })
  // Run 'r1' is confirmed, 'r2' is armed and still waiting, and 'r3' was never armed.
  expect(['r1', 'r2', 'r3'].map(tracker.shouldHideOnDisconnect)).toEqual([false, true, false])
  expect(tracker.hasAnyArmedUncommitted()).toBe(true)
  expect(tracker.hasAnyArmedUncommitted(runId => runId === 'r2')).toBe(false)
})

test('a disarmed run stays silent, and its stream must agree again', () => {
  const tracker = createProvisionalTracker()
  tracker.markStreamNegotiated('s')
  tracker.noteStreamRun('s', 'r')
  // This also drops the stream's agreement, which is why noting the run again below doesn't arm
  // it.
  tracker.disarmRun('r')
  expect(tracker.shouldHideOnDisconnect('r')).toBe(false)
  expect(tracker.shouldWithholdAutoVoice('r')).toBe(true)
  tracker.noteStreamRun('s', 'r')
  expect(tracker.isRunArmed('r')).toBe(false)
})

test('unconfirmed runs are replayed, given up or forgotten', () => {
  const entries = ['d', 'c', 'b', 'a', 'stale'].map(
    runId => [runId, { startedAt: runId === 'stale' ? 0 : 1 }] as const,
  )
  // At this time 'stale' is 180001 ms old, just past the limit, and the others exactly 180000,
  // just within it. Run 'c' is already subscribed, so it appears in no list.
  const classes = classifyPendingJobs(entries, runId => runId !== 'd', new Set(['c']), 180_001)
  expect(classes).toEqual({ resubscribe: ['a', 'b'], staleHide: ['stale'], settled: ['d'] })
})

test('reconnects wait longer and longer, up to half a minute', () => {
  const first = nextReconnectBackoff(undefined, 1000)
  expect(first).toEqual({ reconnect: true, entry: { nextAt: 3000, attempts: 1 } })
  expect(nextReconnectBackoff(first.entry, 2999)).toEqual({ reconnect: false, entry: first.entry })
  expect(nextReconnectBackoff(first.entry, 3000).entry).toEqual({ nextAt: 7000, attempts: 2 })
  // The sixth attempt would wait 2000 * 32 = 64000 ms without the cap.
  expect(nextReconnectBackoff({ nextAt: 0, attempts: 5 }, 0).entry.nextAt).toBe(30_000)
})

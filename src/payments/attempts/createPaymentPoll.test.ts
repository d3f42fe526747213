/*
 * Runs the poll on a fake clock and notes when each question comes. The callback schedules the
 * next one itself, as long as the payment stays open.
 */
import { expect, test } from 'vitest'
import { fakeClock } from '@/shared/fakeClock.ts'
import { createPaymentPoll } from './createPaymentPoll.ts'

function startPoll() {
  const time = fakeClock()
  const startMs = time.now()
  const askedAfterMs: number[] = []
  const poll = createPaymentPoll(() => {
    askedAfterMs.push(time.now() - startMs)
    poll.schedule()
  }, time)
  return { time, poll, askedAfterMs }
}

test('an open payment is asked about ever more rarely, twelve times', () => {
  const { time, poll, askedAfterMs } = startPoll()
  poll.schedule('tx1')
  // A question is already due, so this call neither adds one nor uses up one of the twelve.
  poll.schedule('tx1')
  time.advance(60 * 60_000)
  const waits = askedAfterMs.map((ms, index) => ms - (askedAfterMs[index - 1] ?? 0))
  // Each wait is 1.8 times the last, rounded: 2000 × 1.8⁴ gives 20995. The next would be 37791 and
  // is capped at 30000. All twelve take about 255 s, so the hour would show a thirteenth.
  expect(waits).toEqual([2000, 3600, 6480, 11664, 20995, ...Array(7).fill(30_000)])
})

test('another payment starts anew; a closed page asks no more', () => {
  const { time, poll, askedAfterMs } = startPoll()
  poll.schedule('tx1')
  time.advance(2000)
  // Drops the question for tx1 that was due at 5600 and starts again with the first wait: 2000 +
  // 2000 = 4000.
  poll.schedule('tx2')
  time.advance(2000)
  expect(askedAfterMs).toEqual([2000, 4000])
  poll.stop()
  time.advance(60_000)
  expect(askedAfterMs).toHaveLength(2)
})

/*
 * Runs `followCardPurchase` on a fake clock against scripted server answers and checks which end
 * it reports. It covers each way a purchase can end, a failed read that is asked again, and the
 * limit on waiting.
 */
import { expect, test, vi } from 'vitest'
import type {
  ReportCardPurchaseStatus,
  ReportCardPurchaseStatusRead,
} from '@/api/commerce/parseReportCardPurchaseStatus.ts'
import { passTime } from '@/payments/testing/passTime.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import { followCardPurchase } from './readCardFulfilment.ts'

/**
 * The defaults describe cards that were paid for and have arrived, with no report opened, so
 * `read({})` ends as "consume".
 */
const read = (status: Partial<ReportCardPurchaseStatus>): ReportCardPurchaseStatusRead => ({
  kind: 'ready',
  status: {
    type: 'report_card_purchase',
    schemaVersion: 'report_card_purchase_status.v1',
    paymentTransactionId: 'tx',
    paymentStatus: 'succeeded',
    fulfillmentStatus: 'applied',
    ...status,
  },
})
const pending = read({ paymentStatus: 'pending', fulfillmentStatus: 'not_due' })

/**
 * Answers are given in order and the last one repeats for as long as it is asked. Errors are
 * thrown, like a request that fails.
 */
async function follow(...answers: (ReportCardPurchaseStatusRead | Error)[]) {
  const clock = fakeClock()
  const readPurchase = vi.fn(async () => {
    const answer = answers.length > 1 ? answers.shift() : answers[0]
    if (!answer || answer instanceof Error) throw answer
    return answer
  })
  const fulfilment = followCardPurchase('tx', { readPurchase, clock })
  // Longer than the longest wait: 30 reads with a second between them take 29 seconds.
  await passTime(clock, 40_000)
  return { fulfilment: await fulfilment, reads: readPurchase.mock.calls.length }
}

test.each([
  {
    name: 'arrive with their report',
    answers: [pending, read({ reportAccessStatus: 'unlocked' })],
    end: 'unlocked',
  },
  { name: 'arrive to keep', answers: [read({})], end: 'consume' },
  {
    name: 'aren’t paid',
    answers: [read({ paymentStatus: 'failed', fulfillmentStatus: 'not_due' })],
    end: 'retry_payment',
  },
  { name: 'are held back', answers: [read({ fulfillmentStatus: 'blocked' })], end: 'manual' },
  { name: 'arrive while the server is in trouble', answers: [new Error('500'), read({})], end: 'consume' },
])('cards that $name: $end', async ({ answers, end }) => {
  expect((await follow(...answers)).fulfilment).toBe(end)
})

test('after half a minute nobody is kept waiting', async () => {
  // The thirtieth read is still pending, so it gives up there without another sleep.
  expect(await follow(pending)).toEqual({ fulfilment: 'manual', reads: 30 })
})

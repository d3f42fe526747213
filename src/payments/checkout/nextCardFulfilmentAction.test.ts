/*
 * Runs a table of status combinations through `nextCardFulfilmentAction`, each row naming the
 * expected action first. The rows cover payments that haven't succeeded, then fulfilment after a
 * success, then access to the report.
 */
import { expect, test } from 'vitest'
import type { ReportCardPurchaseStatus } from '@/api/commerce/parseReportCardPurchaseStatus.ts'
import { nextCardFulfilmentAction } from './nextCardFulfilmentAction.ts'

/**
 * Narrowed to the three fields that the decision reads, so a row needn't spell out a whole
 * purchase.
 */
type Status = Pick<ReportCardPurchaseStatus, 'paymentStatus' | 'fulfillmentStatus' | 'reportAccessStatus'>

test.each<[string, Status]>([
  ['poll', { paymentStatus: 'pending', fulfillmentStatus: 'not_due' }],
  ['retry', { paymentStatus: 'failed', fulfillmentStatus: 'not_due' }],
  ['manual', { paymentStatus: 'failed', fulfillmentStatus: 'applied' }],
  ['manual', { paymentStatus: 'pending', fulfillmentStatus: 'processing' }],
  ['manual', { paymentStatus: 'succeeded', fulfillmentStatus: 'not_due' }],
  ['manual', { paymentStatus: 'succeeded', fulfillmentStatus: 'blocked' }],
  ['poll', { paymentStatus: 'succeeded', fulfillmentStatus: 'processing' }],
  ['poll', { paymentStatus: 'succeeded', fulfillmentStatus: 'applied', reportAccessStatus: 'locked' }],
  ['poll', { paymentStatus: 'succeeded', fulfillmentStatus: 'applied', reportAccessStatus: 'unlocking' }],
  ['open', { paymentStatus: 'succeeded', fulfillmentStatus: 'applied', reportAccessStatus: 'unlocked' }],
  ['open', { paymentStatus: 'succeeded', fulfillmentStatus: 'applied' }],
])('%s: %o', (action, status) => {
  // The cast fills the gap between such a row and the full type; the other fields are simply
  // absent at run time.
  const read = { kind: 'ready', status: status as ReportCardPurchaseStatus } as const
  // The reason isn't compared: 'blocked' and an unsupported combination both pass as 'manual'.
  expect(nextCardFulfilmentAction(read).action).toBe(action)
})

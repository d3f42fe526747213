/*
 * Turns one read of a purchase's status into the next step and the reason for it. Payment is
 * judged first, then fulfilment, then access to the report, and a later stage counts only once the
 * earlier one is through.
 */
import type { ReportCardPurchaseStatusRead } from '@/api/commerce/parseReportCardPurchaseStatus.ts'

export type CardFulfilmentAction =
  | { action: 'poll'; reason: 'payment_pending' | 'fulfillment_processing' | 'report_unlocking' }
  | { action: 'retry'; reason: 'payment_failed' }
  | { action: 'open'; reason: 'report_unlocked' | 'card_applied' }
  | { action: 'manual'; reason: 'unsupported_status' | 'fulfillment_blocked' }

/** What a purchase of report cards waits for now. What this client doesn't understand is never a failure. */
export function nextCardFulfilmentAction(read: ReportCardPurchaseStatusRead): CardFulfilmentAction {
  const unsupported = { action: 'manual', reason: 'unsupported_status' } as const
  if (read.kind !== 'ready') return unsupported
  const { paymentStatus, fulfillmentStatus, reportAccessStatus } = read.status

  if (paymentStatus !== 'succeeded') {
    // Goods that move without a paid order contradict each other: 'failed' with 'applied' gives
    // 'manual', not a retry that could charge for cards already applied.
    if (fulfillmentStatus !== 'not_due') return unsupported
    return paymentStatus === 'failed'
      ? { action: 'retry', reason: 'payment_failed' }
      : { action: 'poll', reason: 'payment_pending' }
  }
  switch (fulfillmentStatus) {
    case 'blocked':
      return { action: 'manual', reason: 'fulfillment_blocked' }
    case 'processing':
      return { action: 'poll', reason: 'fulfillment_processing' }
    case 'not_due':
      return unsupported
    case 'applied':
      // Without a report access status there is no report to wait for, so applied cards are
      // enough.
      if (!reportAccessStatus) return { action: 'open', reason: 'card_applied' }
      // 'locked' is polled like 'unlocking'.
      return reportAccessStatus === 'unlocked'
        ? { action: 'open', reason: 'report_unlocked' }
        : { action: 'poll', reason: 'report_unlocking' }
  }
}

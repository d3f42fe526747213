import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { nextCardFulfilmentAction } from '@/payments/checkout/nextCardFulfilmentAction.ts'
import { sleep, clock as systemClock } from '@/shared/clock.ts'

/** What has become of cards that were bought. */
export type CardFulfilment =
  /** They arrived, and the report that they were bought for is open. */
  | 'unlocked'
  /** They arrived; a report still needs one spent on it. */
  | 'consume'
  | 'retry_payment'
  /** Nobody knows yet: they come later by themselves. */
  | 'manual'

const POLL_ATTEMPTS = 30
const POLL_DELAY_MS = 1000

type ReadPurchase = typeof quietCommerceClient.getReportCardPurchaseStatus

/** "poll": ask again soon. */
export async function readCardFulfilment(
  paymentTransactionId: string,
  readPurchase: ReadPurchase = quietCommerceClient.getReportCardPurchaseStatus,
): Promise<CardFulfilment | 'poll'> {
  const { action, reason } = nextCardFulfilmentAction(await readPurchase(paymentTransactionId))
  switch (action) {
    case 'open':
      return reason === 'report_unlocked' ? 'unlocked' : 'consume'
    case 'retry':
      return 'retry_payment'
    default:
      return action
  }
}

/** Waits for the cards for half a minute. A question that fails is asked again: the money may be gone. */
export async function followCardPurchase(
  paymentTransactionId: string,
  { readPurchase, clock = systemClock }: { readPurchase?: ReadPurchase; clock?: typeof systemClock } = {},
): Promise<CardFulfilment> {
  for (let reads = 1; ; reads++) {
    const fulfilment = await readCardFulfilment(paymentTransactionId, readPurchase).catch(
      () => 'poll' as const,
    )
    if (fulfilment !== 'poll') return fulfilment
    if (reads >= POLL_ATTEMPTS) return 'manual'
    await sleep(POLL_DELAY_MS, clock)
  }
}

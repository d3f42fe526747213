/*
 * Finds an earlier payment for the same order that has succeeded, so that its cards can be
 * followed rather than sold a second time. A payment that is missing or not yet successful gives
 * null.
 */
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { paymentAttemptStorage } from '@/payments/attempts/PaymentAttemptDeps.ts'
import { settlePaymentAttempt } from '@/payments/attempts/paymentAttempts.ts'
import { resolveLatestPaymentAttempt } from '@/payments/attempts/resolvePaymentAttempt.ts'
import type { CardOrder } from './CardSale.ts'
import { isEarlierCardPurchase } from './cardPurchaseScope.ts'

/** An earlier payment for the same thing that has arrived, though its cards may not have. */
export async function findPaidOrder(order: CardOrder) {
  const deps = paymentAttemptStorage()
  const source = { ...deps, getStatus: quietCommerceClient.getPaymentTransactionStatus }
  const isWanted = (scope: string) => isEarlierCardPurchase(scope, order)
  const found = await resolveLatestPaymentAttempt(source, isWanted, ({ status }) => status === 'fail')
  if (found?.result.status !== 'success') return null
  return {
    paymentTransactionId: found.result.paymentTransactionId,
    // For the caller to run once the cards have arrived: `useCardSale` leaves the attempt
    // unsettled while their arrival is unconfirmed.
    forget: () => settlePaymentAttempt(deps, found.attempt, 'success'),
  }
}

import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { paymentAttemptStorage } from '@/payments/attempts/PaymentAttemptDeps.ts'
import { answeredPaymentAttempts, isPaymentAttemptStale } from '@/payments/attempts/paymentAttempts.ts'
import { readAttemptStatus } from '@/payments/attempts/resolvePaymentAttempt.ts'
import { followHandoffs } from '@/payments/handoff/followHandoffs.ts'
import { isCardPurchaseScopeFor } from './cardPurchaseScope.ts'

const { getPaymentHandoffStatus, getPaymentTransactionStatus } = quietCommerceClient

/**
 * A payment from here or the mini-program that may still bring the card for this report. Null where there is none.
 * Rejects when the server can't be asked.
 */
export async function findOpenPayment(artifactId: string): Promise<{ isStale: boolean } | null> {
  const deps = paymentAttemptStorage()
  const isForReport = (scope: string) => isCardPurchaseScopeFor(scope, artifactId)
  await followHandoffs(deps, isForReport, getPaymentHandoffStatus)
  for (const attempt of answeredPaymentAttempts(deps, isForReport)) {
    const status = await readAttemptStatus(getPaymentTransactionStatus, attempt)
    const isOver = status === 'fail' || (status === 'pending' && attempt.isCancelled)
    if (!isOver) return { isStale: isPaymentAttemptStale(deps, attempt) }
  }
  return null
}

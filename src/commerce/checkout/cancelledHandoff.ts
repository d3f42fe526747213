import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { withdrawExplicitCancel } from '@/payments/explicitCancel/explicitCancelOutbox.ts'
import { syncStorage } from '@/platform/syncStorage.ts'

const KEY = 'tavik.payment.handoff.cancelled'

/** Stays on the phone: the page may be closed while the cancel is still on its way to the server. */
export const rememberCancelledHandoff = (paymentTransactionId: string) =>
  syncStorage()?.setItem(KEY, paymentTransactionId)

/**
 * Call it before a payment goes on that may have been cancelled here: a late cancel would close what is paid by then.
 * It is closed now instead, and the next checkout begins another.
 */
export async function settleCancelledHandoff(paymentTransactionId: string) {
  if (syncStorage()?.getItem(KEY) !== paymentTransactionId) return
  await quietCommerceClient.reportPaymentExplicitCancel(paymentTransactionId).catch(() => {})
  await withdrawExplicitCancel(paymentTransactionId)
  syncStorage()?.removeItem(KEY)
}

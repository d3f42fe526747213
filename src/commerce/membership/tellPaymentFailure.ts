/*
 * Turns a purchase that failed with an `HttpError` into a toast that gives the reason; any other
 * end, and a reason that comes out empty, shows nothing.
 */
import { plainWords } from '@/api/failures/failureWords.ts'
import { httpErrorBodyCode, httpErrorMessage } from '@/api/failures/httpErrorBody.ts'
import type { PurchaseEnd } from '@/payments/checkout/PurchaseRunOptions.ts'
import { notifier } from '@/platform/notifier.ts'
import { HttpError } from '@/shared/HttpError.ts'

/** The sheet says that nothing was paid, but not why. */
export function tellPaymentFailure(end: PurchaseEnd) {
  if (end.kind !== 'failed' || !(end.error instanceof HttpError)) return
  // Checked before the server's message, so that a waiting plan change gets wording of its own.
  const isWaiting = httpErrorBodyCode(end.error) === 'BILLING_PENDING_PLAN_SWITCH_EXISTS'
  const reason = isWaiting
    ? '本期已有待生效换挡,生效后可再发起支付'
    : plainWords(httpErrorMessage(end.error), '')
  if (reason) notifier.toast(reason)
}

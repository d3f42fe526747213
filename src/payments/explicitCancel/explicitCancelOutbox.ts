import { onAppShow } from '@/pagestack/appEvents.ts'
import { onNetworkBack } from '@/platform/onNetworkBack.ts'
import { reportHandledBusinessError } from '@/platform/telemetry/clientErrorReporter.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { createExplicitCancelOutbox } from './createExplicitCancelOutbox.ts'
import {
  acknowledgeExplicitCancel,
  pendingExplicitCancelIds,
  recordExplicitCancel,
} from './explicitCancelObservations.ts'

const outbox = createExplicitCancelOutbox({
  store: {
    record: recordExplicitCancel,
    list: pendingExplicitCancelIds,
    acknowledge: acknowledgeExplicitCancel,
  },
  // Every start looks for cancels, and hardly any finds one.
  async report(id) {
    const { quietCommerceClient } = await import('@/api/commerce/commerceClient.ts')
    return quietCommerceClient.reportPaymentExplicitCancel(id)
  },
  onTransactionGone: error =>
    reportHandledBusinessError({
      kindHint: 'billing.explicit_cancel_transaction_not_found',
      message: 'billing explicit-cancel receipt transaction no longer exists',
      error,
    }),
})

/** Call it when the user closes the provider's screen, before the payment attempt is forgotten. */
export const enqueueExplicitCancel = outbox.enqueue

/** Call it before a payment that was cancelled is made after all. */
export const withdrawExplicitCancel = outbox.withdraw

/** Reports what is pending, also from earlier visits, while someone is signed in. */
export function startExplicitCancelReports() {
  useSessionStore.subscribe(
    ({ token }) => token !== null,
    isSignedIn => (isSignedIn ? outbox.start() : outbox.stop()),
    { fireImmediately: true },
  )
  onAppShow(outbox.flush)
  onNetworkBack(outbox.flush)
}

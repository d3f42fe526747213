import type { ClientLaunch } from '@/api/commerce/parseClientLaunch.ts'
import type { ReadyPaymentContext } from '@/shared/payments/PaymentContext.ts'
import type { LaunchObservation, PaymentBuildAdapter } from '../context/createAndroidPaymentBuildAdapter.ts'
import { enqueueExplicitCancel } from '../explicitCancel/explicitCancelOutbox.ts'

/** Launches payments in the context that their price was asked in. What `usePaymentReadiness` gives is one. */
export interface PaymentLauncher {
  isGenerationCurrent(generation: number): boolean
  freshCheckoutProof(): Promise<{ generation: number; launchProof?: unknown }>
  launch(request: { clientLaunch: ClientLaunch; generation: number }): Promise<LaunchObservation>
  /** The provider's part is over. A cancel is reported to the server. */
  finishLaunch(state: 'explicit_cancel' | 'outcome_unknown', paymentTransactionId?: string): void
  /** The next payment may begin. */
  settleServerTruth(result: 'success' | 'failed'): void
}

/** For a purchase that has a context of its own, apart from the page's. */
export function createPaymentLauncher(
  adapter: PaymentBuildAdapter,
  context: ReadyPaymentContext,
  generation = 0,
): PaymentLauncher {
  return {
    isGenerationCurrent: asked => asked === generation,
    freshCheckoutProof: async () => ({ ...(await adapter.freshCheckoutProof({ context })), generation }),
    launch: ({ clientLaunch }) => adapter.launch({ context, clientLaunch }),
    finishLaunch(state, paymentTransactionId) {
      if (state === 'explicit_cancel' && paymentTransactionId)
        void enqueueExplicitCancel(paymentTransactionId)
    },
    settleServerTruth() {},
  }
}

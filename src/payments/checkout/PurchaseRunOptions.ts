import type { PaymentFlow } from '@/api/commerce/paymentHeaders.ts'
import type { PaymentHandoffStatus } from '@/shared/payments/paymentHandoff.ts'
import type { PaymentOutcome, PaymentTransactionStatus } from '@/shared/payments/paymentStatus.ts'
import type { PaymentAttempt } from '../attempts/PaymentAttempt.ts'
import type { PaymentAttemptDeps } from '../attempts/PaymentAttemptDeps.ts'
import type { AnsweredAttempt } from '../attempts/paymentAttempts.ts'
import type { PaymentSurfaceFallback } from '../handoff/usePaymentSurfaceFallback.ts'
import type { PaymentResultStatus } from './PaymentResult.ts'
import type { PaymentEventOptions } from './paymentEvents.ts'
import type { OrderOptions } from './payOrder.ts'

/** Where the places that sell something differ. */
export interface PurchaseRunOptions extends Pick<PaymentEventOptions, 'onPaymentEvent'> {
  checkout: OrderOptions['checkout']
  getStatus(paymentTransactionId: string, flow?: PaymentFlow): Promise<PaymentTransactionStatus>
  /** Of a payment that the mini-program has taken over. */
  getHandoffStatus(handoffId: string): Promise<PaymentHandoffStatus>
  surfaceFallback: PaymentSurfaceFallback
  /** Asked once for each payment: it must not land with the next person who signs in. */
  attemptDeps(): PaymentAttemptDeps
  /** Whether a stored attempt was for the same thing: such payments are settled first. */
  isEarlierScope(scope: string): boolean
  /** Whether the user may pay although an earlier payment is still open. `isSamePayment`: here, at the same price. */
  mayPayBeside(earlier: { isSamePayment: boolean }): boolean
  /** Asked last, before a checkout here: the user may have got the same elsewhere. Who answers false tells them why. */
  mayPay?(): Promise<boolean>
  /** Where goods must arrive before it counts. "pending" means that it has asked long enough. */
  confirmPayment?(paymentTransactionId: string): Promise<PaymentOutcome>

  /** Payments that the page takes up again when it is seen; without it `resume` does nothing. */
  isResumableScope?(scope: string): boolean
  /** What `confirmPayment` is for an order: here "pending" means that it is asked again later. */
  confirmResumed?(attempt: AnsweredAttempt): Promise<PaymentOutcome>
  /** A payment that was taken up again has ended. Where no sheet shows it, the page tells the user. */
  onResumed?(end: { status: 'success' | 'fail'; attempt: PaymentAttempt; isShown: boolean }): void
  onResumeEvent?(event: ResumeEvent): void

  /** Of several pages that sell the same, only the one that the user sees takes up what was left open. */
  isHidden?: boolean
}

/** For telemetry. */
export interface ResumeEvent {
  outcome: 'started' | 'pending' | 'succeeded' | 'failed'
  attempt: PaymentAttempt
  reasonCode?: 'recovery_stale_pending'
  error?: unknown
}

export type PurchaseEnd =
  /** The page's payment before this one isn't through yet. */
  | { kind: 'busy' }
  | { kind: 'handed_off' }
  /** `mayPay` said no, the user has left before anything was launched, or another page has told them the end. */
  | { kind: 'called_off' }
  /** Nothing was launched, and the sheet is back at its offer: ask for the price again. */
  | { kind: 'price_again' }
  /** Nothing was paid. `isShown`: the sheet says so. */
  | { kind: 'failed'; error: unknown; isShown: boolean }
  | {
      kind: 'ended'
      status: PaymentResultStatus
      attempt: PaymentAttempt
      /** Not this order, but one before it, at another price. */
      isEarlier: boolean
      /** False when the sheet was closed meanwhile: the page tells the user. */
      isShown: boolean
    }

export type PaymentContextFailure =
  | 'PAYMENT_CONTEXT_SURFACE_UNAVAILABLE'
  | 'CLIENT_UPGRADE_REQUIRED'
  | 'PAYMENT_CONTEXT_PROOF_REJECTED'
  /** Other builds: the mini-program takes every payment over. */
  | 'PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED'

export interface ReadyPaymentContext {
  status: 'ready'
  /** "weapp" in the mini-program. */
  surface: 'native_shell' | 'weapp'
  grantToken: string
  expiresAt: string
  /** Why the user may look at prices but not pay. */
  paymentUnavailableMessage?: string
}

export interface UnavailablePaymentContext {
  status: 'unavailable'
  reasonCode: PaymentContextFailure
}

/** The server's short-lived word that this client may ask for offers and pay. */
export type PaymentContext = ReadyPaymentContext | UnavailablePaymentContext

/** What each payment request is told about the context it runs in. */
export interface PaymentRequestContext {
  paymentContextGrantToken: string
  paymentFlowId?: string
}

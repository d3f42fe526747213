export type PaymentContextFailure =
  'PAYMENT_CONTEXT_SURFACE_UNAVAILABLE' | 'CLIENT_UPGRADE_REQUIRED' | 'PAYMENT_CONTEXT_PROOF_REJECTED'

export interface ReadyPaymentContext {
  status: 'ready'
  surface: 'native_shell'
  grantToken: string
  expiresAt: string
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

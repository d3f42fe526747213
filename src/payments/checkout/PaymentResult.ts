/** "redirect": the page was left for the provider's; the status tells the rest later. */
export type PaymentResultStatus = 'success' | 'fail' | 'pending' | 'cancel' | 'redirect'

export interface PaymentResult {
  status: PaymentResultStatus
  paymentTransactionId: string
  outTradeNo?: string
}

export const buildPaymentResult = (
  status: PaymentResultStatus,
  paymentTransactionId: string,
  outTradeNo?: string,
): PaymentResult => ({ status, paymentTransactionId, ...(outTradeNo && { outTradeNo }) })

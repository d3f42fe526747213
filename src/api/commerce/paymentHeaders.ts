/*
 * Builds the headers that tie a request to a payment: the flow id alone, or the context token
 * together with it.
 */
import type { PaymentRequestContext } from '@/shared/payments/PaymentContext.ts'
import { isPaymentFlowId } from '@/shared/payments/paymentIds.ts'

export type PaymentFlow = Pick<PaymentRequestContext, 'paymentFlowId'>

/** A malformed id is left out: it must not stop a payment. */
export function paymentFlowHeaders({ paymentFlowId }: PaymentFlow = {}): Record<string, string> {
  return isPaymentFlowId(paymentFlowId) ? { 'X-Tavik-Payment-Flow-Id': paymentFlowId } : {}
}

/**
 * The token is required and sent unchecked, while the flow id may be dropped without an error.
 */
export function paymentContextHeaders(context: PaymentRequestContext): Record<string, string> {
  return { 'X-Tavik-Payment-Context': context.paymentContextGrantToken, ...paymentFlowHeaders(context) }
}

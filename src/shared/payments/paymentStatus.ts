/*
 * Sorts a server's answer about a payment into success, fail or pending, with pending for whatever
 * isn't surely over.
 */
import { asPlainObject } from '../values.ts'

export const PAYMENT_STATUSES = ['pending', 'succeeded', 'failed', 'closed'] as const
export type PaymentStatus = (typeof PAYMENT_STATUSES)[number]

export interface PaymentTransactionStatus {
  status: PaymentStatus
  /** "release": a failed or closed payment is final. */
  attemptDisposition?: string
}

export type PaymentOutcome = 'success' | 'fail' | 'pending'

export function paymentStatusOutcome(answer: unknown): PaymentOutcome {
  const { status, attemptDisposition } = asPlainObject(answer) ?? {}
  if (status === 'succeeded') return 'success'
  const hasFailed = status === 'failed' || status === 'closed'
  // Without "release" a failed or closed payment stays pending, as does an answer that is no
  // object.
  return hasFailed && attemptDisposition === 'release' ? 'fail' : 'pending'
}

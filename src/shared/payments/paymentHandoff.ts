/*
 * Reads the state of a payment that was handed over to the mini-program. A record names the
 * hand-off and its expiry; the server's status answer is reduced to one outcome that callers can
 * switch on.
 */
import { isText } from '../isText.ts'
import { isPlainObject } from '../values.ts'

/** A payment that goes on in the WeChat mini-program. */
export interface PaymentHandoffRecord {
  handoffId: string
  expiresAt: string
}

export const isHandoffRecord = (value: unknown): value is PaymentHandoffRecord =>
  isPlainObject(value) && isText(value.handoffId) && isText(value.expiresAt)

export interface PaymentHandoffStatus {
  status: string
  payment?: { status: string; paymentTransactionId: string } | null
}

export type HandoffOutcome =
  { kind: 'succeeded'; paymentTransactionId: string } | { kind: 'expired' | 'cancelled' | 'pending' }

/**
 * Payment comes first: status "expired" with a succeeded payment still gives "succeeded" and its
 * transaction id.
 */
export function handoffStatusKind({ status, payment }: PaymentHandoffStatus): HandoffOutcome {
  if (payment?.status === 'succeeded') {
    return { kind: 'succeeded', paymentTransactionId: payment.paymentTransactionId }
  }
  // An unfamiliar status such as "claimed" counts as pending, not as an end.
  return { kind: status === 'expired' || status === 'cancelled' ? status : 'pending' }
}

/** An unreadable time never expires: the server still has the last word. */
export function isHandoffExpired({ expiresAt }: PaymentHandoffRecord, nowMs: number): boolean {
  // Unreadable text parses to NaN, which makes this comparison false. At the exact expiry moment
  // it is false too.
  return nowMs > Date.parse(expiresAt)
}

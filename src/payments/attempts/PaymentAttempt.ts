import { isText } from '@/shared/isText.ts'
import { parseStoredJson } from '@/shared/parseStoredJson.ts'
import {
  isStoredPaymentPresentation,
  type PaymentPresentation,
} from '@/shared/payments/PaymentPresentation.ts'
import { isHandoffRecord, type PaymentHandoffRecord } from '@/shared/payments/paymentHandoff.ts'
import { isPaymentFlowId, normalizePaymentTransactionId } from '@/shared/payments/paymentIds.ts'
import { isPlainObject } from '@/shared/values.ts'

/** A checkout that is about to begin, or one whose end isn't known yet. */
export interface PaymentAttempt {
  /** Sent with the checkout: the same key is never charged twice. */
  idempotencyKey: string
  paymentFlowId?: string
  scope: string
  createdAtMs: number
  /** It goes on in the mini-program. */
  handoff?: PaymentHandoffRecord
  /** From here on the server knows the payment. */
  paymentTransactionId?: string
  /** What the mini-program tried last, in vain. The user may try again there. */
  failedTransactionId?: string
  /** So said the provider. The money may have gone all the same. */
  isCancelled?: boolean
  /** What the user saw when they agreed to pay. */
  presentation?: PaymentPresentation
  appleIapPurchaseAttemptId?: string
}

/** Keys that this version doesn't know stay in it when it is written again. */
export interface PaymentAttemptRecord extends PaymentAttempt {
  version: 1
}

/** Damaged storage reads as absent. */
export function parsePaymentAttemptRecord(text: string | null): PaymentAttemptRecord | null {
  const record = parseStoredJson(text)
  return isPaymentAttemptRecord(record) ? record : null
}

function isPaymentAttemptRecord(value: unknown): value is PaymentAttemptRecord {
  if (!isPlainObject(value)) return false
  const { version, idempotencyKey, paymentFlowId, scope, createdAtMs, paymentTransactionId } = value
  const { handoff, failedTransactionId, isCancelled, presentation, appleIapPurchaseAttemptId } = value
  return (
    version === 1 &&
    isStoredIdempotencyKey(idempotencyKey) &&
    (paymentFlowId === undefined || isPaymentFlowId(paymentFlowId)) &&
    typeof scope === 'string' &&
    Number.isFinite(createdAtMs) &&
    (paymentTransactionId === undefined || isPaymentTransactionId(paymentTransactionId)) &&
    (handoff === undefined || isHandoffRecord(handoff)) &&
    (failedTransactionId === undefined || isPaymentTransactionId(failedTransactionId)) &&
    (isCancelled === undefined || typeof isCancelled === 'boolean') &&
    (presentation === undefined || isStoredPaymentPresentation(presentation)) &&
    (appleIapPurchaseAttemptId === undefined || isText(appleIapPurchaseAttemptId))
  )
}

export const isStoredIdempotencyKey = (value: unknown): value is string =>
  typeof value === 'string' && /^[0-9a-f]{64}$/.test(value)

export const isPaymentTransactionId = (value: unknown): value is string =>
  typeof value === 'string' && normalizePaymentTransactionId(value) === value

export function attemptOf(record: PaymentAttemptRecord): PaymentAttempt {
  const { idempotencyKey, paymentFlowId, scope, createdAtMs, paymentTransactionId } = record
  const { handoff, failedTransactionId, isCancelled, presentation, appleIapPurchaseAttemptId } = record
  return {
    idempotencyKey,
    ...(paymentFlowId && { paymentFlowId }),
    scope,
    createdAtMs,
    ...(handoff && { handoff }),
    ...(paymentTransactionId && { paymentTransactionId }),
    ...(failedTransactionId && { failedTransactionId }),
    ...(isCancelled && { isCancelled }),
    ...(presentation && { presentation }),
    ...(appleIapPurchaseAttemptId && { appleIapPurchaseAttemptId }),
  }
}

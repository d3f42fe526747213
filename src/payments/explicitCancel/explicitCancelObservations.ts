/*
 * Keeps a note in storage for a payment whose screen the user closed, under a key made from the
 * payment's id. A cancel is recorded only while one stored attempt holds that payment, since most
 * of the note is copied from the attempt; recording must therefore come before the attempt is
 * removed. Reading checks each field again, so listing and removing pass over damaged notes. The
 * last three exports wrap these functions for the outbox and turn an exception into an empty
 * result.
 */
import { clock } from '@/shared/clock.ts'
import { isText } from '@/shared/isText.ts'
import { parseStoredJson } from '@/shared/parseStoredJson.ts'
import { isPaymentFlowId, normalizePaymentTransactionId } from '@/shared/payments/paymentIds.ts'
import { isFiniteNumber, isPlainObject } from '@/shared/values.ts'
import {
  isPaymentTransactionId,
  isStoredIdempotencyKey,
  type PaymentAttempt,
} from '../attempts/PaymentAttempt.ts'
import {
  type PaymentAttemptDeps,
  paymentAttemptStorage,
  storagePrefix,
  storedKeys,
} from '../attempts/PaymentAttemptDeps.ts'
import { storedPaymentAttempts } from '../attempts/paymentAttempts.ts'

/** The user closed the provider's screen of this payment, and the server may not know yet. */
export interface ExplicitCancelObservation {
  rootIdempotencyKey: string
  rootPaymentTransactionId: string
  scope: string
  rootCreatedAtMs: number
  /**
   * Taken at the first recorded cancel and not moved by later ones; the list is ordered by it.
   */
  observedAtMs: number
  paymentFlowId?: string
}

/**
 * With no id this gives the common start of the keys, which the listing hands to `storedKeys`.
 * Changing the text cuts off notes that are already stored.
 */
const observationKey = (deps: PaymentAttemptDeps, paymentTransactionId = '') =>
  `${storagePrefix(deps)}-explicit-cancel-observation:v1:${paymentTransactionId}`

/** Damaged storage reads as absent. */
export function parseExplicitCancelObservation(text: string | null): ExplicitCancelObservation | null {
  const value = parseStoredJson(text)
  if (!isPlainObject(value) || value.version !== 1 || value.observationType !== 'explicit_cancel') return null
  const { rootIdempotencyKey, rootPaymentTransactionId, scope, rootCreatedAtMs, observedAtMs } = value
  const { paymentFlowId } = value
  // One field that fails its check rejects the whole note. A missing `paymentFlowId` is allowed
  // and stays out of the result, so it compares equal to an attempt that has none.
  return isStoredIdempotencyKey(rootIdempotencyKey) &&
    isPaymentTransactionId(rootPaymentTransactionId) &&
    isText(scope) &&
    isFiniteNumber(rootCreatedAtMs) &&
    isFiniteNumber(observedAtMs) &&
    (paymentFlowId === undefined || isPaymentFlowId(paymentFlowId))
    ? {
        rootIdempotencyKey,
        rootPaymentTransactionId,
        scope,
        rootCreatedAtMs,
        observedAtMs,
        ...(paymentFlowId && { paymentFlowId }),
      }
    : null
}

/** Null, and nothing stored, unless exactly one stored attempt holds the payment. */
export function recordExplicitCancelObservation(
  deps: PaymentAttemptDeps,
  paymentTransactionId: string,
): ExplicitCancelObservation | null {
  // Recording and removing both normalize the id first, so that they arrive at the same key.
  const id = normalizePaymentTransactionId(paymentTransactionId)
  if (!id) return null
  const [attempt, ...others] = storedPaymentAttempts(deps).filter(
    stored => stored.paymentTransactionId === id,
  )
  // With two attempts on the same payment it would be unclear whose key, scope and time to copy.
  if (!attempt || others.length > 0) return null

  const known = parseExplicitCancelObservation(deps.storage.getItem(observationKey(deps, id)))
  // A repeated cancel returns the first note unchanged. When the note belongs to another attempt,
  // the result is null and the old note stays. A damaged note parses as null, so it doesn't stop
  // here and is written over below.
  if (known) return observationMatchesAttempt(known, attempt) ? known : null

  const observedAtMs = (deps.clock ?? clock).now()
  // JSON writes NaN and Infinity as null, and the parser would then refuse the note.
  if (!Number.isFinite(observedAtMs)) return null
  const observation: ExplicitCancelObservation = {
    rootIdempotencyKey: attempt.idempotencyKey,
    rootPaymentTransactionId: id,
    scope: attempt.scope,
    rootCreatedAtMs: attempt.createdAtMs,
    observedAtMs,
    ...(attempt.paymentFlowId && { paymentFlowId: attempt.paymentFlowId }),
  }
  const record = { version: 1, observationType: 'explicit_cancel', ...observation }
  deps.storage.setItem(observationKey(deps, id), JSON.stringify(record))
  return observation
}

/**
 * All five fields must agree: the same payment id with a different `createdAtMs`, for instance,
 * doesn't match.
 */
function observationMatchesAttempt(observation: ExplicitCancelObservation, attempt: PaymentAttempt): boolean {
  return (
    observation.rootIdempotencyKey === attempt.idempotencyKey &&
    observation.rootPaymentTransactionId === attempt.paymentTransactionId &&
    observation.scope === attempt.scope &&
    observation.rootCreatedAtMs === attempt.createdAtMs &&
    observation.paymentFlowId === attempt.paymentFlowId
  )
}

/** The oldest first. */
export function listExplicitCancelObservations(deps: PaymentAttemptDeps): ExplicitCancelObservation[] {
  // Unreadable notes become an empty array, which `flatMap` drops. Notes observed at 200 and 100
  // come back as 100, 200.
  return storedKeys(deps, observationKey(deps))
    .flatMap(key => parseExplicitCancelObservation(deps.storage.getItem(key)) ?? [])
    .sort((a, b) => a.observedAtMs - b.observedAtMs)
}

/** True when there was one. */
export function removeExplicitCancelObservation(
  deps: PaymentAttemptDeps,
  paymentTransactionId: string,
): boolean {
  const id = normalizePaymentTransactionId(paymentTransactionId)
  const stored = id && parseExplicitCancelObservation(deps.storage.getItem(observationKey(deps, id)))
  // The id inside the note must also be the one in its key, otherwise nothing is removed and the
  // answer is false.
  if (!id || !stored || stored.rootPaymentTransactionId !== id) return false
  deps.storage.removeItem(observationKey(deps, id))
  return true
}

// What the outbox keeps its reports in. Without storage there is nothing to record, list or remove.

export const recordExplicitCancel = (paymentTransactionId: string): ExplicitCancelObservation | null =>
  inStorage(deps => recordExplicitCancelObservation(deps, paymentTransactionId)) ?? null

export const pendingExplicitCancelIds = (): string[] =>
  inStorage(listExplicitCancelObservations)?.map(observation => observation.rootPaymentTransactionId) ?? []

export const acknowledgeExplicitCancel = (paymentTransactionId: string): boolean =>
  inStorage(deps => removeExplicitCancelObservation(deps, paymentTransactionId)) ?? false

/**
 * The try covers both getting the storage and working with it, so a refused `setItem` ends as
 * undefined too. The outbox relies on this: it looks in the list after recording, and keeps in
 * memory what isn't there.
 */
function inStorage<Result>(operate: (deps: PaymentAttemptDeps) => Result): Result | undefined {
  try {
    return operate(paymentAttemptStorage())
  } catch {
    return undefined
  }
}

/*
 * Offers recording, listing and acknowledging of cancelled payments as calls that don't throw.
 * Each gets the attempt storage anew, passes it to the matching observation function, and replaces
 * a failure with null, an empty list or false.
 */
import { type PaymentAttemptDeps, paymentAttemptStorage } from '../attempts/PaymentAttemptDeps.ts'
import {
  type ExplicitCancelObservation,
  listExplicitCancelObservations,
  recordExplicitCancelObservation,
  removeExplicitCancelObservation,
} from './explicitCancelObservations.ts'

// What the outbox keeps its reports in. Without storage there is nothing to record, list or remove.

export const recordExplicitCancel = (paymentTransactionId: string): ExplicitCancelObservation | null =>
  inStorage(deps => recordExplicitCancelObservation(deps, paymentTransactionId)) ?? null

export const pendingExplicitCancelIds = (): string[] =>
  inStorage(listExplicitCancelObservations)?.map(observation => observation.rootPaymentTransactionId) ?? []

export const acknowledgeExplicitCancel = (paymentTransactionId: string): boolean =>
  inStorage(deps => removeExplicitCancelObservation(deps, paymentTransactionId)) ?? false

/**
 * Undefined stands for a failure here; null from a recording that was declined passes through as
 * it is.
 */
function inStorage<Result>(operate: (deps: PaymentAttemptDeps) => Result): Result | undefined {
  try {
    return operate(paymentAttemptStorage())
  } catch {
    return undefined
  }
}

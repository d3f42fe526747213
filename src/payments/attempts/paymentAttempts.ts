import { clock } from '@/shared/clock.ts'
import { hexText } from '@/shared/hexText.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import type { PaymentPresentation } from '@/shared/payments/PaymentPresentation.ts'
import type { PaymentHandoffRecord } from '@/shared/payments/paymentHandoff.ts'
import { normalizePaymentFlowId, normalizePaymentTransactionId } from '@/shared/payments/paymentIds.ts'
import type { PaymentOutcome } from '@/shared/payments/paymentStatus.ts'
import {
  attemptOf,
  type PaymentAttempt,
  type PaymentAttemptRecord,
  parsePaymentAttemptRecord,
} from './PaymentAttempt.ts'
import { type PaymentAttemptDeps, storagePrefix, storedKeys } from './PaymentAttemptDeps.ts'
import { HANDOFF_ROUTE_SUFFIX, paymentAttemptScope } from './paymentAttemptScope.ts'

/** An attempt that the server has never answered is worth nothing after that. */
export const PAYMENT_ATTEMPT_TTL_MS = 30 * 60_000
const STALE_AFTER_MS = 5 * 60_000

const nowOf = (deps: PaymentAttemptDeps) => (deps.clock ?? clock).now()
const keyOf = (deps: PaymentAttemptDeps, scope: string) => `${storagePrefix(deps)}:${scope}`

const readRecord = (deps: PaymentAttemptDeps, scope: string) =>
  parsePaymentAttemptRecord(deps.storage.getItem(keyOf(deps, scope)))

/** Null when it's gone, or a new attempt has taken its place: another page or tab has gone on meanwhile. */
function readRecordOf(
  deps: PaymentAttemptDeps,
  { scope, idempotencyKey, createdAtMs }: PaymentAttempt,
): PaymentAttemptRecord | null {
  const stored = readRecord(deps, scope)
  return stored?.idempotencyKey === idempotencyKey && stored.createdAtMs === createdAtMs ? stored : null
}

const writeRecord = (deps: PaymentAttemptDeps, record: PaymentAttemptRecord) =>
  deps.storage.setItem(keyOf(deps, record.scope), JSON.stringify(record))

function changePaymentAttempt(
  deps: PaymentAttemptDeps,
  attempt: PaymentAttempt,
  change: Partial<PaymentAttempt>,
) {
  const stored = readRecordOf(deps, attempt)
  if (stored) writeRecord(deps, { ...stored, ...change })
}

function isAlive(deps: PaymentAttemptDeps, { paymentTransactionId, createdAtMs }: PaymentAttempt): boolean {
  return paymentTransactionId !== undefined || nowOf(deps) - createdAtMs <= PAYMENT_ATTEMPT_TTL_MS
}

/** The attempt whose key the next checkout sends: a repeated checkout of the same offer pays only once. */
export function getOrCreatePaymentAttempt(
  deps: PaymentAttemptDeps,
  intent: PaymentIntent,
  routeSuffix: string,
  paymentFlowId?: string,
): PaymentAttempt {
  const scope = paymentAttemptScope(intent, routeSuffix)
  const givenFlowId = normalizePaymentFlowId(paymentFlowId)
  const flow = givenFlowId ? { paymentFlowId: givenFlowId } : {}

  const stored = readRecord(deps, scope)
  if (stored?.scope === scope && isAlive(deps, stored) && !stored.failedTransactionId) {
    if (stored.paymentFlowId || !givenFlowId) return attemptOf(stored)
    const completed = { ...stored, ...flow }
    writeRecord(deps, completed)
    return attemptOf(completed)
  }

  const record: PaymentAttemptRecord = {
    version: 1,
    idempotencyKey: newIdempotencyKey(deps),
    ...flow,
    scope,
    createdAtMs: nowOf(deps),
  }
  writeRecord(deps, record)
  return attemptOf(record)
}

/** A guessable key would let one payment pass for another: there is no second-best source. */
function newIdempotencyKey({ crypto }: PaymentAttemptDeps): string {
  if (typeof crypto?.getRandomValues !== 'function') {
    throw new Error('secure crypto is required for payment idempotency key')
  }
  return hexText(crypto.getRandomValues(new Uint8Array(32)))
}

export function paymentIdempotencyKey(
  deps: PaymentAttemptDeps,
  intent: PaymentIntent,
  routeSuffix = HANDOFF_ROUTE_SUFFIX,
): string {
  return getOrCreatePaymentAttempt(deps, intent, routeSuffix).idempotencyKey
}

export function storedPaymentAttempts(deps: PaymentAttemptDeps): PaymentAttempt[] {
  return storedKeys(deps, `${storagePrefix(deps)}:`).flatMap(key => {
    const record = parsePaymentAttemptRecord(deps.storage.getItem(key))
    return record ? attemptOf(record) : []
  })
}

/** The server has answered its checkout: it may have been paid. */
export type AnsweredAttempt = PaymentAttempt & { paymentTransactionId: string }

/** The newest first. */
export function answeredPaymentAttempts(
  deps: PaymentAttemptDeps,
  isWanted: (scope: string) => boolean,
): AnsweredAttempt[] {
  return newestFirst(storedPaymentAttempts(deps)).filter(
    (one): one is AnsweredAttempt => one.paymentTransactionId !== undefined && isWanted(one.scope),
  )
}

/** Of two equally new attempts the one listed first. */
const newestFirst = (attempts: PaymentAttempt[]) =>
  attempts.sort((one, other) => other.createdAtMs - one.createdAtMs)

export function findLatestPaymentAttempt(
  deps: PaymentAttemptDeps,
  isWanted: (attempt: PaymentAttempt) => boolean,
): PaymentAttempt | null {
  const isOffered = (attempt: PaymentAttempt) => isAlive(deps, attempt) && isWanted(attempt)
  return newestFirst(storedPaymentAttempts(deps)).find(isOffered) ?? null
}

interface CheckoutAnswer {
  paymentTransactionId: string
  presentation?: PaymentPresentation
  appleIapPurchaseAttemptId?: string
}

/** Keeps what the server answered. Call it before the provider takes the screen: we may not come back. */
export function bindPaymentAttemptCheckout(
  deps: PaymentAttemptDeps,
  intent: PaymentIntent,
  routeSuffix: string,
  attempt: PaymentAttempt,
  { presentation, appleIapPurchaseAttemptId, ...answer }: CheckoutAnswer,
): PaymentAttempt {
  const scope = paymentAttemptScope(intent, routeSuffix)
  if (attempt.scope !== scope) throw new Error('payment attempt scope mismatch')
  const paymentTransactionId = localTransactionId(answer)
  if (!presentation) throw new Error('checkout response presentation is required')

  const stored = readRecordOf(deps, attempt)
  if (!stored) throw new Error('payment attempt changed before redirect')
  const bound: PaymentAttemptRecord = {
    ...stored,
    paymentTransactionId,
    presentation,
    ...(appleIapPurchaseAttemptId && { appleIapPurchaseAttemptId }),
  }
  writeRecord(deps, bound)
  return attemptOf(bound)
}

/** Stored, any other id would make the attempt unreadable. */
function localTransactionId(answer: { paymentTransactionId: string }): string {
  const id = normalizePaymentTransactionId(answer.paymentTransactionId)
  if (!id) throw new Error('checkout response paymentTransactionId is not a local transaction id')
  return id
}

/**
 * Forgets a payment whose end is known. One that failed in the mini-program may still be made there, and is followed on.
 * False when that was done already: another page has told the user.
 */
export function settlePaymentAttempt(
  deps: PaymentAttemptDeps,
  attempt: PaymentAttempt,
  status: PaymentOutcome,
): boolean {
  const { scope, handoff, paymentTransactionId } = attempt
  const stored = readRecordOf(deps, attempt)
  if (!stored || stored.paymentTransactionId !== paymentTransactionId) return false
  if (status === 'fail' && handoff) {
    const failed = { paymentTransactionId: undefined, failedTransactionId: paymentTransactionId }
    writeRecord(deps, { ...stored, ...failed })
  } else clearPaymentAttemptScope(deps, scope)
  return true
}

/** Its key is worth nothing any more. A payment that was launched stays: it may have been paid. */
export function removeUnlaunchedPaymentAttempt(deps: PaymentAttemptDeps, attempt: PaymentAttempt) {
  const stored = readRecordOf(deps, attempt)
  if (stored && !stored.paymentTransactionId) clearPaymentAttemptScope(deps, stored.scope)
}

export const markPaymentAttemptCancelled = (deps: PaymentAttemptDeps, attempt: PaymentAttempt) =>
  changePaymentAttempt(deps, attempt, { isCancelled: true })

/** Call it before the app is left for the mini-program: we may not come back. */
export function markPaymentAttemptHandedOff(
  deps: PaymentAttemptDeps,
  idempotencyKey: string,
  handoff: PaymentHandoffRecord,
) {
  const attempt = storedPaymentAttempts(deps).find(stored => stored.idempotencyKey === idempotencyKey)
  if (attempt) changePaymentAttempt(deps, attempt, { handoff })
}

/** The server knows of a payment in the mini-program. The user waits for it from now on, not since they left. */
export function bindPaymentAttemptHandoff(
  deps: PaymentAttemptDeps,
  attempt: PaymentAttempt,
  payment: { paymentTransactionId: string },
) {
  const paymentTransactionId = localTransactionId(payment)
  if (paymentTransactionId === attempt.paymentTransactionId) return
  changePaymentAttempt(deps, attempt, {
    paymentTransactionId,
    failedTransactionId: undefined,
    createdAtMs: nowOf(deps),
  })
}

export function clearPaymentAttemptForIntent(
  deps: PaymentAttemptDeps,
  intent: PaymentIntent,
  routeSuffix: string,
) {
  clearPaymentAttemptScope(deps, paymentAttemptScope(intent, routeSuffix))
}

export function clearPaymentAttemptScope(deps: PaymentAttemptDeps, scope: string) {
  deps.storage.removeItem(keyOf(deps, scope))
}

/** The user has waited for the result longer than usual. */
export function isPaymentAttemptStale(
  deps: PaymentAttemptDeps,
  { createdAtMs }: PaymentAttempt,
  limitMs = STALE_AFTER_MS,
): boolean {
  return nowOf(deps) - createdAtMs > limitMs
}

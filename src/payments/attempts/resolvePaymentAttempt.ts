import type { PaymentFlow } from '@/api/commerce/paymentHeaders.ts'
import { isNotFound } from '@/shared/HttpError.ts'
import { normalizePaymentTransactionId } from '@/shared/payments/paymentIds.ts'
import {
  type PaymentOutcome,
  type PaymentTransactionStatus,
  paymentStatusOutcome,
} from '@/shared/payments/paymentStatus.ts'
import type { PaymentAttempt } from './PaymentAttempt.ts'
import type { PaymentAttemptDeps } from './PaymentAttemptDeps.ts'
import { type AnsweredAttempt, answeredPaymentAttempts, settlePaymentAttempt } from './paymentAttempts.ts'

export interface StatusSource {
  getStatus(paymentTransactionId: string): Promise<PaymentTransactionStatus>
}

export interface PaymentAttemptResult {
  status: PaymentOutcome
  paymentTransactionId: string
}

/** Rejects when the server can't be asked now: the caller tries again later. */
export async function resolvePaymentAttemptStatus(
  { getStatus }: StatusSource,
  paymentTransactionId: string,
): Promise<PaymentAttemptResult> {
  const id = normalizePaymentTransactionId(paymentTransactionId)
  if (!id) return { status: 'fail', paymentTransactionId }
  try {
    return { status: paymentStatusOutcome(await getStatus(id)), paymentTransactionId: id }
  } catch (error) {
    // The server no longer knows the payment, so nobody will be charged for it.
    if (isNotFound(error)) return { status: 'fail', paymentTransactionId: id }
    throw error
  }
}

/** With the flow id under which the payment was begun. */
export async function readAttemptStatus(
  getStatus: (id: string, flow: PaymentFlow) => Promise<PaymentTransactionStatus>,
  { paymentTransactionId, paymentFlowId }: AnsweredAttempt,
): Promise<PaymentOutcome> {
  const source = { getStatus: (id: string) => getStatus(id, { paymentFlowId }) }
  return (await resolvePaymentAttemptStatus(source, paymentTransactionId)).status
}

/**
 * How the newest payment of these scopes ended, for a page that is shown again.
 * Forgets the attempt once it is settled.
 */
export async function resolveLatestPaymentAttempt(
  deps: PaymentAttemptDeps & StatusSource,
  scopes: readonly string[] | ((scope: string) => boolean),
  isSettled = (result: PaymentAttemptResult) => result.status !== 'pending',
): Promise<{ attempt: PaymentAttempt; result: PaymentAttemptResult } | null> {
  const isInScope =
    typeof scopes === 'function' ? scopes : (scope: string) => scopes.some(prefix => scope.startsWith(prefix))
  const [attempt] = answeredPaymentAttempts(deps, isInScope)
  if (!attempt) return null
  const result = await resolvePaymentAttemptStatus(deps, attempt.paymentTransactionId)
  if (isSettled(result)) settlePaymentAttempt(deps, attempt, result.status)
  return { attempt, result }
}

import { isRefusal } from '@/api/failures/requestFailures.ts'
import { clock } from '@/shared/clock.ts'
import { isNotFound } from '@/shared/HttpError.ts'
import {
  handoffStatusKind,
  isHandoffExpired,
  type PaymentHandoffRecord,
  type PaymentHandoffStatus,
} from '@/shared/payments/paymentHandoff.ts'
import type { PaymentAttempt } from '../attempts/PaymentAttempt.ts'
import type { PaymentAttemptDeps } from '../attempts/PaymentAttemptDeps.ts'
import {
  bindPaymentAttemptHandoff,
  isPaymentAttemptStale,
  PAYMENT_ATTEMPT_TTL_MS,
  removeUnlaunchedPaymentAttempt,
  storedPaymentAttempts,
} from '../attempts/paymentAttempts.ts'

/**
 * Asks after the payments that the mini-program has taken over. Once one has begun there, its attempt holds its id, as
 * if it had been made here. Rejects when the server can't be asked: nobody knows then whether something is being paid.
 */
export async function followHandoffs(
  deps: PaymentAttemptDeps,
  isWanted: (scope: string) => boolean,
  getHandoffStatus: (handoffId: string) => Promise<PaymentHandoffStatus>,
) {
  for (const attempt of storedPaymentAttempts(deps)) {
    const { handoff, scope } = attempt
    if (!handoff || !isWanted(scope)) continue
    const isOutdated = isTimeOver(deps, attempt, handoff)
    try {
      const answer = await getHandoffStatus(handoff.handoffId)
      const { payment } = answer
      if (payment && payment.paymentTransactionId !== attempt.failedTransactionId)
        bindPaymentAttemptHandoff(deps, attempt, payment)
      else if (isOutdated || handoffStatusKind(answer).kind !== 'pending')
        removeUnlaunchedPaymentAttempt(deps, attempt)
    } catch (error) {
      if (isNotFound(error)) removeUnlaunchedPaymentAttempt(deps, attempt)
      // What the server refuses to tell mustn't stand in the way of every other purchase.
      else if (!isOutdated || !isRefusal(error)) throw error
    }
  }
}

/** To a phone whose clock runs ahead every hand-off looks expired: it must also have been there for long. */
const isTimeOver = (deps: PaymentAttemptDeps, attempt: PaymentAttempt, handoff: PaymentHandoffRecord) =>
  isHandoffExpired(handoff, (deps.clock ?? clock).now()) &&
  isPaymentAttemptStale(deps, attempt, PAYMENT_ATTEMPT_TTL_MS)

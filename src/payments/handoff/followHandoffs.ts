import { clock } from '@/shared/clock.ts'
import { isNotFound } from '@/shared/HttpError.ts'
import {
  handoffStatusKind,
  isHandoffExpired,
  type PaymentHandoffRecord,
  type PaymentHandoffStatus,
} from '@/shared/payments/paymentHandoff.ts'
import { normalizePaymentTransactionId } from '@/shared/payments/paymentIds.ts'
import type { PaymentAttempt } from '../attempts/PaymentAttempt.ts'
import type { PaymentAttemptDeps } from '../attempts/PaymentAttemptDeps.ts'
import {
  bindPaymentAttemptHandoff,
  isPaymentAttemptStale,
  PAYMENT_ATTEMPT_TTL_MS,
  removeUnlaunchedPaymentAttempt,
  storedPaymentAttempts,
} from '../attempts/paymentAttempts.ts'

const GONE: PaymentHandoffStatus = { status: 'expired' }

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
    const answer = await getHandoffStatus(handoff.handoffId).catch(error => {
      if (isNotFound(error)) return GONE
      throw error
    })
    const { payment } = answer
    if (payment) {
      const id = normalizePaymentTransactionId(payment.paymentTransactionId)
      if (!id) throw new Error('hand-off status names no local transaction id')
      bindPaymentAttemptHandoff(deps, attempt, id)
    } else if (handoffStatusKind(answer).kind !== 'pending' || isOutdated(deps, attempt, handoff)) {
      removeUnlaunchedPaymentAttempt(deps, attempt)
    }
  }
}

/** To a phone whose clock runs ahead every hand-off looks expired. */
const isOutdated = (deps: PaymentAttemptDeps, attempt: PaymentAttempt, handoff: PaymentHandoffRecord) =>
  isHandoffExpired(handoff, (deps.clock ?? clock).now()) &&
  isPaymentAttemptStale(deps, attempt, PAYMENT_ATTEMPT_TTL_MS)

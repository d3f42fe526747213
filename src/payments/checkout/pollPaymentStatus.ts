/*
 * Finds out how a payment ended after its launch. `finishByStatusPoll` announces the wait, takes
 * the outcome from `confirmPayment` or from `pollPaymentStatus`, and sends the terminal event. The
 * poll sends `status_poll` events but no terminal one, which is left to its caller. Errors are
 * told and rethrown, so a rejected promise means the outcome is unknown, not that the payment
 * failed.
 */
import { type Clock, sleep, clock as systemClock } from '@/shared/clock.ts'
import {
  type PaymentOutcome,
  type PaymentTransactionStatus,
  paymentStatusOutcome,
} from '@/shared/payments/paymentStatus.ts'
import { buildPaymentResult, type PaymentResult } from './PaymentResult.ts'
import { emitPaymentEvent, emitTerminalOutcome, type PaymentEventOptions } from './paymentEvents.ts'

export const DEFAULT_STATUS_POLL_MAX_ATTEMPTS = 30
export const DEFAULT_STATUS_POLL_INTERVAL_MS = 1000

export interface StatusPollOptions extends PaymentEventOptions {
  getStatus(paymentTransactionId: string): Promise<PaymentTransactionStatus>
  statusPollMaxAttempts?: number
  statusPollIntervalMs?: number
  wait?(ms: number): Promise<void>
  clock?: Clock
}

export interface ConfirmationOptions extends StatusPollOptions {
  /** The provider's part is over; now the server is asked. */
  onAwaitingConfirmation?(paymentTransactionId: string): Promise<void> | void
  /** Says how the payment ended, where something else than its own status does: goods that have to arrive. */
  confirmPayment?(paymentTransactionId: string): Promise<PaymentOutcome>
}

const POLL_OUTCOMES = { success: 'succeeded', fail: 'failed', pending: 'pending' } as const

/** Only the server knows whether a payment arrived. Asks it until it says so, or often enough. */
export async function pollPaymentStatus(
  options: StatusPollOptions,
  paymentTransactionId: string,
  outTradeNo?: string,
): Promise<PaymentResult> {
  // A given `wait` replaces the pause altogether, and `clock` then has no effect here.
  const {
    getStatus,
    statusPollMaxAttempts = DEFAULT_STATUS_POLL_MAX_ATTEMPTS,
    statusPollIntervalMs = DEFAULT_STATUS_POLL_INTERVAL_MS,
    clock = systemClock,
    wait = ms => sleep(ms, clock),
  } = options
  // Whole tries, at least one: 2.7 becomes 2, and 0 or -5 becomes 1.
  const tries = Math.max(1, Math.trunc(statusPollMaxAttempts))
  const poll = { stage: 'status_poll', paymentTransactionId } as const

  emitPaymentEvent(options, { ...poll, outcome: 'started' })
  for (let pollCount = 1; ; pollCount++) {
    // A rejected request ends the poll at once, without using the tries that are left.
    const answer = await getStatus(paymentTransactionId).catch(error => {
      emitPaymentEvent(options, { ...poll, outcome: 'failed', pollCount, error })
      throw error
    })
    const status = paymentStatusOutcome(answer)
    // Checked before the pause, so 10 tries make 10 requests and 9 pauses.
    if (status !== 'pending' || pollCount >= tries) {
      emitPaymentEvent(options, { ...poll, outcome: POLL_OUTCOMES[status], pollCount })
      return buildPaymentResult(status, paymentTransactionId, outTradeNo)
    }
    await wait(statusPollIntervalMs)
  }
}

/** The last step of a launch, which proved nothing by itself. */
export async function finishByStatusPoll(
  options: ConfirmationOptions,
  paymentTransactionId: string,
): Promise<PaymentResult> {
  await options.onAwaitingConfirmation?.(paymentTransactionId)
  try {
    // With `confirmPayment` the status is not polled, so no `status_poll` events are sent.
    const result = options.confirmPayment
      ? buildPaymentResult(await options.confirmPayment(paymentTransactionId), paymentTransactionId)
      : await pollPaymentStatus(options, paymentTransactionId)
    emitTerminalOutcome(options, result)
    return result
  } catch (error) {
    // After a failed poll this is the second event: `status_poll failed` has gone out already.
    emitPaymentEvent(options, { stage: 'terminal', outcome: 'failed', paymentTransactionId, error })
    throw error
  }
}

/*
 * Shapes what telemetry hears of a payment and passes it to an optional listener. The helpers
 * translate a failed launch, a finished result or a provider's answer into a stage and an outcome,
 * then hand the event to `emitPaymentEvent`. No state is kept between calls, so the order of
 * events is the order in which callers send them.
 */
import type { ClientLaunch, LaunchType } from '@/api/commerce/parseClientLaunch.ts'
import type { PaymentResult } from './PaymentResult.ts'

interface EventDetails {
  paymentTransactionId?: string
  launchType?: LaunchType
  reasonCode?: string
  /** From 1. */
  pollCount?: number
  error?: unknown
}

interface OutcomesByStage {
  checkout: 'started' | 'succeeded' | 'reused' | 'failed'
  provider_launch: 'started' | 'succeeded' | 'pending' | 'cancelled' | 'failed'
  status_poll: 'started' | 'succeeded' | 'failed' | 'pending'
  terminal: 'succeeded' | 'cancelled' | 'pending' | 'redirected' | 'failed'
}

/** One step of a payment, as telemetry hears of it. */
export type PaymentEvent = { paymentFlowId?: string } & {
  /**
   * Ties a stage to its own outcomes: `status_poll` may be `pending`, while `checkout` with
   * `pending` does not compile.
   */
  [Stage in keyof OutcomesByStage]: { stage: Stage; outcome: OutcomesByStage[Stage] }
}[keyof OutcomesByStage] &
  EventDetails

export interface PaymentEventOptions {
  onPaymentEvent?(event: PaymentEvent): void
  paymentFlowId?: string
}

/** Telling about a payment never breaks it. */
export function emitPaymentEvent(
  { onPaymentEvent, paymentFlowId }: PaymentEventOptions,
  event: PaymentEvent,
) {
  try {
    // An absent or empty flow id leaves the key out. The event is spread last, so an id of its own
    // wins.
    onPaymentEvent?.({ ...(paymentFlowId && { paymentFlowId }), ...event })
  } catch {}
}

export function emitLaunchFailure(
  options: PaymentEventOptions,
  { paymentTransactionId, launchType }: ClientLaunch,
  error: unknown,
) {
  emitPaymentEvent(options, {
    stage: 'provider_launch',
    outcome: 'failed',
    paymentTransactionId,
    launchType,
    error,
  })
  // A failed launch also ends the payment, so a caller need not send a terminal event of its own.
  emitPaymentEvent(options, { stage: 'terminal', outcome: 'failed', paymentTransactionId, error })
}

const TERMINAL_OUTCOMES = {
  success: 'succeeded',
  cancel: 'cancelled',
  pending: 'pending',
  redirect: 'redirected',
  fail: 'failed',
} as const

export function emitTerminalOutcome(
  options: PaymentEventOptions,
  { status, paymentTransactionId }: PaymentResult,
) {
  emitPaymentEvent(options, { stage: 'terminal', outcome: TERMINAL_OUTCOMES[status], paymentTransactionId })
}

/** `answer` is the provider's own word, or "timeout" when it gave none in time. */
export function emitBridgeLaunchOutcome(
  options: PaymentEventOptions,
  { paymentTransactionId, launchType }: ClientLaunch,
  answer: string,
) {
  const launch = { stage: 'provider_launch', paymentTransactionId, launchType } as const
  if (answer === 'timeout') {
    emitPaymentEvent(options, { ...launch, outcome: 'pending', reasonCode: 'provider_bridge_timeout' })
    return
  }
  // Matches exact words, so an answer such as "ok" counts as `failed`.
  const outcome = answer === 'success' ? 'succeeded' : answer === 'cancel' ? 'cancelled' : 'failed'
  emitPaymentEvent(options, { ...launch, outcome })
}

/*
 * Defines the snapshot of payment readiness and derives from it what a page shows: a notice, and
 * whether a payment may start. A failure's reason code is first turned into a state; the notice
 * and the start check then read that state together with the unavailable message that a held
 * context may carry.
 */
import type { PaymentContextFailure, ReadyPaymentContext } from '@/shared/payments/PaymentContext.ts'

/** Whether a page may take a payment now, and where the last one stands. */
export type PaymentReadinessState =
  | 'context_missing'
  | 'proof_in_progress'
  | 'context_expiring'
  | 'context_ready'
  | 'handoff_ready'
  | 'proof_rejected'
  | 'bridge_unavailable'
  | 'launching'
  | 'explicit_cancel'
  | 'outcome_unknown'
  | 'terminal'

export interface PaymentReadinessSnapshot {
  state: PaymentReadinessState
  context: ReadyPaymentContext | null
  /** Rises with each new context: a price belongs to the one it was asked under. */
  generation: number
  reasonCode: PaymentContextFailure | null
}

export interface PaymentNotice {
  message: string
  /** Runs `refresh`. */
  actionLabel?: string
}

export function readinessStateForReason(reasonCode: PaymentContextFailure): PaymentReadinessState {
  switch (reasonCode) {
    case 'PAYMENT_CONTEXT_PROOF_REJECTED':
      return 'proof_rejected'
    case 'PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED':
      return 'handoff_ready'
    // Reasons without a case of their own land here, CLIENT_UPGRADE_REQUIRED among them; the
    // notice tells that one apart by its reasonCode.
    default:
      return 'bridge_unavailable'
  }
}

export function paymentReadinessNotice({
  state,
  context,
  reasonCode,
}: PaymentReadinessSnapshot): PaymentNotice | null {
  switch (state) {
    // A context can be held and still forbid paying: its message is shown here, and
    // canStartPayment returns false for the same field.
    case 'context_ready':
    case 'explicit_cancel':
      return context?.paymentUnavailableMessage ? { message: context.paymentUnavailableMessage } : null
    case 'proof_rejected':
      return { message: '支付认证已失效，请重新认证', actionLabel: '重新认证' }
    case 'bridge_unavailable':
      return {
        message: reasonCode === 'CLIENT_UPGRADE_REQUIRED' ? '请升级客户端后重试' : '当前端暂不可支付',
      }
    default:
      return null
  }
}

/**
 * A null context counts as no objection, which lets handoff_ready through.
 */
export function canStartPayment({ state, context }: PaymentReadinessSnapshot): boolean {
  const isReady = state === 'context_ready' || state === 'explicit_cancel' || state === 'handoff_ready'
  return isReady && !context?.paymentUnavailableMessage
}

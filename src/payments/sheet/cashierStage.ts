import type { PaymentResultStatus } from '../checkout/PaymentResult.ts'

/** What the payment sheet shows. "manual": accepted, but nobody knows yet how it ends. */
export type CashierStage = 'method' | 'waiting' | 'confirming' | 'success' | 'fail' | 'cancelled' | 'manual'

export type CashierEvent =
  | { type: 'pay' }
  | { type: 'result'; status: PaymentResultStatus }
  /** The provider's part is over. */
  | { type: 'awaiting_confirmation' }
  | { type: 'accepted' }
  /** Failed before there was anything to pay. */
  | { type: 'error' }
  | { type: 'retry' }

/** While it runs, nobody closes the sheet. */
export const isCashierWaitingStage = (stage: CashierStage) => stage === 'waiting' || stage === 'confirming'

/** Late and doubled events change nothing; "success" is final. */
export function reduceCashierStage(stage: CashierStage, event: CashierEvent): CashierStage {
  switch (event.type) {
    case 'pay':
      return stage === 'method' ? 'waiting' : stage
    case 'result':
      return stageAfterResult(stage, event.status)
    case 'awaiting_confirmation':
      return stage === 'waiting' ? 'confirming' : stage
    case 'accepted':
      return isCashierWaitingStage(stage) || stage === 'cancelled' ? 'manual' : stage
    case 'error':
      return isCashierWaitingStage(stage) ? 'fail' : stage
    case 'retry':
      return stage === 'fail' || stage === 'cancelled' ? 'method' : stage
  }
}

function stageAfterResult(stage: CashierStage, status: PaymentResultStatus): CashierStage {
  const isOpen = stage === 'manual' || stage === 'cancelled'
  if (!isOpen && !isCashierWaitingStage(stage)) return stage
  if (status === 'success' || status === 'fail') return status
  if (isOpen || status === 'redirect') return stage
  return status === 'pending' ? 'confirming' : 'cancelled'
}

/** The sheet has waited long enough here. */
export function stallCashierStage(stage: CashierStage): CashierStage {
  if (stage === 'waiting') return 'confirming'
  return stage === 'confirming' ? 'manual' : stage
}

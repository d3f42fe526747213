import { notifier } from '@/platform/notifier.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import type { PurchaseRun } from '../checkout/createPurchaseRun.ts'
import { CASHIER_TOASTS } from '../sheet/cashierTexts.ts'
import type { Pricing } from './PricedSale.ts'

interface MiniProgramSaleOptions {
  run: PurchaseRun
  intent: PaymentIntent
  isWanted(): boolean
  mayPay?(): Promise<boolean>
  /** Why it can't begin. */
  refusalText(error: unknown): string
  /** An earlier payment has arrived: who has paid isn't sent to pay again. */
  tellPaid(): void
}

/** In place of a price, for what can't be paid here. */
export async function sellInMiniProgram({
  run,
  intent,
  isWanted,
  mayPay,
  refusalText,
  tellPaid,
}: MiniProgramSaleOptions): Promise<Pricing<never>> {
  const end = await run.handOff(intent, isWanted, mayPay)
  switch (end.kind) {
    case 'handed_off':
      return end
    case 'failed':
      return { kind: 'refused', reason: refusalText(end.error) }
    case 'ended':
      if (end.status === 'success') {
        tellPaid()
        return { kind: 'dropped' }
      }
      notifier.toast(CASHIER_TOASTS.accepted)
      return { kind: 'handed_off' }
    default:
      return { kind: 'dropped' }
  }
}

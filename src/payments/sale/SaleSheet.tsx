/*
 * Joins a sale controller to the payment sheet: what is shown is derived from the sale on each
 * render, and taps go back to the controller, whose changed state draws the sheet anew.
 */
import type { ComponentProps } from 'react'
import { WECHAT_WITHOUT_PRICE } from '@/shared/payments/PaymentPresentation.ts'
import { PaymentSheet } from '../sheet/PaymentSheet.tsx'
import { chosenMethod, type PricedSale } from './PricedSale.ts'
import type { SaleController } from './useSale.ts'

interface SaleSheetProps
  extends Pick<
    ComponentProps<typeof PaymentSheet>,
    'offer' | 'quantity' | 'renewNote' | 'success' | 'onSuccessDismiss' | 'notice' | 'payDisabledReason'
  > {
  cashier: SaleController<PricedSale>
  /** The order stands there before its price is known. Else nothing is drawn until then. */
  showsUnpriced?: boolean
}

/** The payment sheet for an order. */
export function SaleSheet({ cashier, showsUnpriced, ...content }: SaleSheetProps) {
  const { sale, stage } = cashier
  if (!sale && !showsUnpriced) return null
  // The amount and the marked method come from one result, so they can't disagree. Without a sale
  // the payload falls back to `WECHAT_WITHOUT_PRICE`, and `pay` returns at once.
  const method = sale && chosenMethod(sale)
  return (
    <PaymentSheet
      {...content}
      stage={stage}
      payload={method?.selectedPresentation ?? WECHAT_WITHOUT_PRICE}
      priceChangeNotice={sale?.priceChangeNotice}
      paymentMethods={sale?.preview.paymentMethods}
      selectedPreviewFingerprint={method?.selectedPreviewFingerprint}
      onSelectPaymentMethod={cashier.selectMethod}
      onPay={() => void cashier.pay()}
      onRetry={cashier.retry}
      onClose={cashier.close}
      onStalled={cashier.stall}
    />
  )
}

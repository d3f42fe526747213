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
  controller: SaleController<PricedSale>
  /** The order stands there before its price is known. Else nothing is drawn until then. */
  showsUnpriced?: boolean
}

/** The payment sheet for an order. */
export function SaleSheet({ controller, showsUnpriced, ...content }: SaleSheetProps) {
  const { sale, stage } = controller
  if (!sale && !showsUnpriced) return null
  const method = sale && chosenMethod(sale)
  return (
    <PaymentSheet
      {...content}
      stage={stage}
      payload={method?.selectedPresentation ?? WECHAT_WITHOUT_PRICE}
      priceChangeNotice={sale?.priceChangeNotice}
      paymentMethods={sale?.preview.paymentMethods}
      selectedPreviewFingerprint={method?.selectedPreviewFingerprint}
      onSelectPaymentMethod={controller.selectMethod}
      onPay={() => void controller.pay()}
      onRetry={controller.retry}
      onClose={controller.close}
      onStalled={controller.stall}
    />
  )
}

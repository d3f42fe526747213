import type { ComponentProps } from 'react'
import { PaymentSheet } from '../sheet/PaymentSheet.tsx'
import { chosenMethod, type PricedSale } from './PricedSale.ts'
import type { SaleController } from './useSale.ts'

interface SaleSheetProps
  extends Pick<
    ComponentProps<typeof PaymentSheet>,
    'offer' | 'quantity' | 'renewNote' | 'success' | 'onSuccessDismiss' | 'notice' | 'payDisabledReason'
  > {
  controller: SaleController<PricedSale>
}

/** The payment sheet for an order. Draws nothing while there is nothing to pay. */
export function SaleSheet({ controller, ...content }: SaleSheetProps) {
  const { sale, stage } = controller
  if (!sale) return null
  const { selectedPresentation, selectedPreviewFingerprint } = chosenMethod(sale)
  return (
    <PaymentSheet
      {...content}
      stage={stage}
      payload={selectedPresentation}
      priceChangeNotice={sale.priceChangeNotice}
      paymentMethods={sale.preview.paymentMethods}
      selectedPreviewFingerprint={selectedPreviewFingerprint}
      onSelectPaymentMethod={controller.selectMethod}
      onPay={() => void controller.pay()}
      onRetry={controller.retry}
      onClose={controller.close}
      onStalled={controller.stall}
    />
  )
}

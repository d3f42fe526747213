import { OFFER_EMBLEM_COLORS } from '@/payments/sheet/OfferEmblem.tsx'
import { PaymentSheet } from '@/payments/sheet/PaymentSheet.tsx'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'
import { chosenMethod } from './CardSale.ts'
import type { CardSaleController } from './useCardSale.ts'

interface CardPaymentSheetProps
  extends Pick<
    Parameters<typeof PaymentSheet>[0],
    'quantity' | 'renewNote' | 'success' | 'onSuccessDismiss'
  > {
  cards: CardSaleController
  /** What is bought, and what comes of it. */
  name: string
  sub?: string
}

/** The cashier for report cards. Draws nothing while there is nothing to pay. */
export function CardPaymentSheet({ cards, name, sub, ...result }: CardPaymentSheetProps) {
  const { sale, stage } = cards
  if (!sale) return null
  const { selectedPresentation, selectedPreviewFingerprint } = chosenMethod(sale)
  return (
    <PaymentSheet
      {...result}
      stage={stage}
      payload={selectedPresentation}
      offer={{
        name,
        sub,
        iconName: REPORT_TYPE_ICON[sale.offer.reportCardType],
        emblem: name.charAt(0),
        emblemColor: OFFER_EMBLEM_COLORS.reportCard,
      }}
      priceChangeNotice={sale.priceChangeNotice}
      paymentMethods={sale.preview.paymentMethods}
      selectedPreviewFingerprint={selectedPreviewFingerprint}
      onSelectPaymentMethod={cards.selectMethod}
      onPay={() => void cards.pay()}
      onRetry={cards.retry}
      onClose={cards.close}
      onStalled={cards.stall}
    />
  )
}

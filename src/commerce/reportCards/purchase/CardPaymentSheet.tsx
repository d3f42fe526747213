import type { ComponentProps } from 'react'
import { SaleSheet } from '@/payments/sale/SaleSheet.tsx'
import { OFFER_EMBLEM_COLORS } from '@/payments/sheet/OfferEmblem.tsx'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'
import type { CardSaleController } from './useCardSale.ts'

interface CardPaymentSheetProps extends Omit<ComponentProps<typeof SaleSheet>, 'cashier' | 'offer'> {
  cards: CardSaleController
  /** What is bought, and what comes of it. */
  name: string
  sub?: string
}

/** The cashier for report cards. Draws nothing while there is nothing to pay. */
export function CardPaymentSheet({ cards, name, sub, ...content }: CardPaymentSheetProps) {
  const { sale } = cards
  if (!sale) return null
  return (
    <SaleSheet
      {...content}
      cashier={cards}
      offer={{
        name,
        sub,
        iconName: REPORT_TYPE_ICON[sale.offer.reportCardType],
        emblem: name.charAt(0),
        emblemColor: OFFER_EMBLEM_COLORS.reportCard,
      }}
    />
  )
}

import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import type { ReportCardPreviewOffer } from '@/api/commerce/parseReportCardPurchasePreview.ts'
import type { PurchaseOrder } from '@/payments/checkout/payOrder.ts'
import { resolvePaymentMethodSelection } from '@/payments/sheet/resolvePaymentMethodSelection.ts'
import type { ReadyPaymentContext } from '@/shared/payments/PaymentContext.ts'
import type { ReportCardIntent } from '@/shared/payments/PaymentIntent.ts'
import { cardPaymentContext } from './cardPaymentContext.ts'

export interface CardOrder {
  offer: ReportCardOffer
  /** Of packs, where the offer is one. */
  quantity: number
  /** The report that the card is for. */
  artifactId?: string
}

/** A priced order, which the sheet shows. */
export interface CardSale extends CardOrder {
  preview: ReportCardPreviewOffer
  /** The payment method that the user chose. */
  selectedPreviewFingerprint?: string
  context: ReadyPaymentContext
  /** The price isn't the one that was shown before. */
  priceChangeNotice?: string
}

export const cardIntent = ({ offer, quantity, artifactId }: CardOrder): ReportCardIntent => ({
  intentType: 'report_card_purchase',
  orgSkuId: offer.orgSkuId,
  ...(artifactId && { businessReference: artifactId }),
  ...(quantity !== 1 && { purchaseQuantity: quantity }),
})

export const chosenMethod = ({ preview, selectedPreviewFingerprint }: CardSale) =>
  resolvePaymentMethodSelection({ ...preview, selectedPreviewFingerprint })

export function purchaseOrderOf(sale: CardSale): PurchaseOrder {
  const { selectedPreviewFingerprint, selectedPresentation, selectedNextAction } = chosenMethod(sale)
  return {
    intent: cardIntent(sale),
    previewFingerprint: selectedPreviewFingerprint,
    presentation: selectedPresentation,
    nextAction: selectedNextAction,
    context: { paymentContextGrantToken: sale.context.grantToken },
    generation: 0,
    launcher: cardPaymentContext.launcherFor(sale.context),
  }
}

/*
 * Describes a purchase of report cards and turns it into an order for the checkout. A CardOrder
 * says what is wanted; a CardSale adds the preview and a ready payment context. purchaseOrderOf
 * joins the intent, the chosen payment method and that context.
 */
import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import type { ReportCardPreviewOffer } from '@/api/commerce/parseReportCardPurchasePreview.ts'
import type { PurchaseOrder } from '@/payments/checkout/payOrder.ts'
import { chosenMethod, type PricedSale } from '@/payments/sale/PricedSale.ts'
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

export interface CardSale extends CardOrder, PricedSale {
  preview: ReportCardPreviewOffer
  context: ReadyPaymentContext
}

/**
 * Optional fields are left out, not sent as undefined. A quantity of 1 goes without
 * purchaseQuantity, while 3 is sent as 3.
 */
export const cardIntent = ({ offer, quantity, artifactId }: CardOrder): ReportCardIntent => ({
  intentType: 'report_card_purchase',
  orgSkuId: offer.orgSkuId,
  ...(artifactId && { businessReference: artifactId }),
  ...(quantity !== 1 && { purchaseQuantity: quantity }),
})

export function purchaseOrderOf(sale: CardSale): PurchaseOrder {
  const { selectedPreviewFingerprint, selectedPresentation, selectedNextAction } = chosenMethod(sale)
  // The grant token and the launcher must come from the same context, as the launcher's check of
  // the generation ends when that context runs out.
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

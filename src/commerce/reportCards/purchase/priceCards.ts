import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { Pricing } from '@/payments/sale/PricedSale.ts'
import { isHandoffRequiredError } from '@/shared/payments/paymentRoute.ts'
import { reloadReportCardOffers } from '../reportCardOffers.ts'
import { type CardOrder, type CardSale, cardIntent } from './CardSale.ts'
import { cardPaymentContext } from './cardPaymentContext.ts'
import { CARD_PURCHASE_TOASTS } from './cardPurchaseTexts.ts'

/** Asks what the order costs now. `sellElsewhere`: for what can't be paid here. */
export async function priceCards(
  order: CardOrder,
  sellElsewhere: () => Promise<Pricing<CardSale>>,
): Promise<Pricing<CardSale>> {
  const intent = cardIntent(order)
  const refused = (reason: string): Pricing<CardSale> => ({ kind: 'refused', reason })
  try {
    const context = await cardPaymentContext.get()
    if (context.status !== 'ready') {
      throw Object.assign(new Error('payment context is unavailable'), { code: context.reasonCode })
    }
    if (context.paymentUnavailableMessage) return refused(context.paymentUnavailableMessage)

    const request = { paymentContextGrantToken: context.grantToken }
    const preview = await quietCommerceClient.previewReportCardPurchase({ intent }, request)
    if (preview.availability === 'available') {
      return { kind: 'priced', sale: { ...order, preview: preview.offer, context } }
    }
    return refused((await isListed(order)) ? CARD_PURCHASE_TOASTS.notForSale : CARD_PURCHASE_TOASTS.delisted)
  } catch (error) {
    return isHandoffRequiredError(error) ? sellElsewhere() : refused(CARD_PURCHASE_TOASTS.readFailed)
  }
}

async function isListed({ offer }: CardOrder): Promise<boolean> {
  const offers = await reloadReportCardOffers().catch(() => null)
  return offers?.some(({ orgSkuId }) => orgSkuId === offer.orgSkuId) ?? true
}

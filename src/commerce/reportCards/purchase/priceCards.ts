/*
 * Turns an order into a price in three steps: get the shared payment context, swap in the offer
 * that is sold today, and ask the server for a preview under the context's grant. A failure in any
 * of them lands in one catch, which either passes the order to `sellElsewhere` or refuses with a
 * toast text.
 */
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { Pricing } from '@/payments/sale/PricedSale.ts'
import { isHandoffRequiredError } from '@/shared/payments/paymentRoute.ts'
import { cheapestSingleCard } from '../loadShortage.ts'
import { reloadReportCardOffers } from '../reportCardOffers.ts'
import { type CardOrder, type CardSale, cardIntent } from './CardSale.ts'
import { cardPaymentContext } from './cardPaymentContext.ts'
import { CARD_PURCHASE_TOASTS } from './cardPurchaseTexts.ts'

/** Asks what the order costs now. `sellElsewhere`: for what can't be paid here. */
export async function priceCards(
  asked: CardOrder,
  sellElsewhere: (order: CardOrder) => Promise<Pricing<CardSale>>,
): Promise<Pricing<CardSale>> {
  // Declared outside the try so that the catch hands on the order as it stood: with today's offer
  // if the preview failed, as asked if the context did.
  let order = asked
  const refused = (reason: string): Pricing<CardSale> => ({ kind: 'refused', reason })
  try {
    const context = await cardPaymentContext.get()
    if (context.status !== 'ready') {
      // The reason goes into `code` so that the catch can judge a missing context with the same
      // check as a server error.
      throw Object.assign(new Error('payment context is unavailable'), { code: context.reasonCode })
    }
    if (context.paymentUnavailableMessage) return refused(context.paymentUnavailableMessage)

    order = await withOfferOfToday(asked)
    const request = { paymentContextGrantToken: context.grantToken }
    const preview = await quietCommerceClient.previewReportCardPurchase(
      { intent: cardIntent(order) },
      request,
    )
    if (preview.availability === 'available') {
      return { kind: 'priced', sale: { ...order, preview: preview.offer, context } }
    }
    return refused((await isListed(order)) ? CARD_PURCHASE_TOASTS.notForSale : CARD_PURCHASE_TOASTS.delisted)
  } catch (error) {
    // `sellElsewhere` runs outside the try, so its own rejection reaches the caller.
    return isHandoffRequiredError(error) ? sellElsewhere(order) : refused(CARD_PURCHASE_TOASTS.readFailed)
  }
}

/** A report takes any card of its kind: the one that its user was offered may have been replaced since. */
async function withOfferOfToday(order: CardOrder): Promise<CardOrder> {
  if (!order.artifactId) return order
  // A failed reload counts as an empty list, and the order keeps the offer it came with.
  const offers = await reloadReportCardOffers().catch(() => [])
  return { ...order, offer: cheapestSingleCard(offers, order.offer.reportCardType) ?? order.offer }
}

async function isListed({ offer }: CardOrder): Promise<boolean> {
  const offers = await reloadReportCardOffers().catch(() => null)
  // A list that can't be loaded proves nothing, so the offer counts as listed and its user reads
  // `notForSale`, not `delisted`.
  return offers?.some(({ orgSkuId }) => orgSkuId === offer.orgSkuId) ?? true
}

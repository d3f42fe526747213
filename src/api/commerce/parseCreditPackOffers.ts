/*
 * Turns a response into the credit packs on sale: parsePricedOffers walks the list and
 * parseCreditPackOffer checks one entry. A null from that check makes the walk throw, so one
 * broken pack fails the whole list.
 */
import { isSupportedCurrency, type SupportedCurrency } from '@/shared/payments/MinorAmount.ts'
import { hasExactKeys, isBoundedText, isPositiveIntegerText } from '@/shared/values.ts'
import { parsePricedOffers } from './parsePricedOffers.ts'

export interface CreditPackOffer {
  orgSkuId: string
  /** As digits. */
  credits: string
  title: string
  /** Minor units, as digits. */
  priceAmount: string
  priceText: string
  currency: SupportedCurrency
  /**
   * Never read from the pack itself: parsePricedOffers adds it from skuCampaignUnitPrices by
   * orgSkuId, and it is absent where no campaign price is listed.
   */
  campaignPriceCents?: number
}

const KEYS = ['orgSkuId', 'credits', 'title', 'priceAmount', 'priceText', 'currency'] as const

export const parseCreditPackOffers = (body: unknown): CreditPackOffer[] =>
  parsePricedOffers(body, { name: 'credit-pack', list: 'creditPackOffers', parseOffer: parseCreditPackOffer })

function parseCreditPackOffer(value: unknown): CreditPackOffer | null {
  if (!hasExactKeys(value, KEYS)) return null
  const { orgSkuId, credits, title, priceAmount, priceText, currency } = value
  return isBoundedText(orgSkuId, 64) &&
    isPositiveIntegerText(credits) &&
    isBoundedText(title, 200) &&
    isPositiveIntegerText(priceAmount) &&
    isBoundedText(priceText, 32) &&
    isSupportedCurrency(currency)
    ? { orgSkuId, credits, title, priceAmount, priceText, currency }
    : null
}

import type { OrgSku } from '@/api/commerce/parseOrgSkuListing.ts'
import { clock } from '@/shared/clock.ts'
import { currencySymbol } from '@/shared/money.ts'
import {
  SUBSCRIPTION_SLOTS,
  type SubscriptionSlot,
  subscriptionTierLabels,
} from '@/shared/payments/subscriptionProducts.ts'
import { isPositiveCount, isPositiveIntegerText } from '@/shared/values.ts'
import { priceCentsText } from '../priceTexts.ts'
import { pickTermOffer, positiveWholeNumber, termMonths } from './activeOffers.ts'

/** A membership of one tier, paid for one term. */
export interface TierOffer extends Pick<OrgSku, 'reportAllowance' | 'reportAllowanceValueAmount'> {
  orgSkuId: string
  slot: SubscriptionSlot
  months: number
  title: string
  rank: number
  priceCents: number
  currency: string
  /** Of the first month, for someone who has never been a member. */
  firstPurchasePriceCents: number | null
  campaignPriceCents: number | null
  monthlyCredits: string | null
  planId: string | null
  termLabel: string
  /** The list price as the server writes it. */
  priceLabel: string
}

export function termLabel(months: number): string {
  switch (months) {
    case 1:
      return '月付'
    case 3:
      return '季付'
    case 12:
      return '年付'
    default:
      return `${months}个月`
  }
}

export const SLOT_FALLBACK_RANKS: Readonly<Record<SubscriptionSlot, number>> = {
  subscription_basic: 1,
  subscription_plus: 2,
  subscription_pro: 3,
}

/** What a tier is sold for now, term by term: the lowest tier and the shortest term first. */
export function buildTierCards(items: readonly OrgSku[], nowMs = clock.now()): TierOffer[] {
  return SUBSCRIPTION_SLOTS.flatMap(slot => {
    const terms = new Set(items.filter(item => item.productType === slot).map(termMonths))
    return [...terms].flatMap(months => {
      const item = months && pickTermOffer(items, slot, months, nowMs)
      return (item && normalizeTierOffer(slot, item)) || []
    })
  }).sort((one, other) => one.rank - other.rank || one.months - other.months)
}

/** Null for an offer that has no price or no term. */
export function normalizeTierOffer(slot: SubscriptionSlot, item: OrgSku): TierOffer | null {
  const months = termMonths({ ...item, productType: slot })
  const priceCents = isPositiveIntegerText(item.priceAmount) ? Number(item.priceAmount) : 0
  if (!months || !isPositiveCount(priceCents)) return null

  const { id, title, currency = 'CNY', priceText, monthlyCredits, planId } = item
  const firstPrice = positiveOrNull(item.firstPurchasePriceCents)
  const campaignPrice = positiveOrNull(item.campaignPriceCents)
  const isCheaper = firstPrice === null && campaignPrice !== null && campaignPrice < priceCents
  return {
    orgSkuId: id,
    slot,
    months,
    title: title || subscriptionTierLabels[slot],
    rank: positiveWholeNumber(item.rank) ?? SLOT_FALLBACK_RANKS[slot],
    priceCents,
    currency,
    firstPurchasePriceCents: firstPrice,
    campaignPriceCents: isCheaper ? campaignPrice : null,
    monthlyCredits: isPositiveIntegerText(monthlyCredits) ? monthlyCredits : null,
    planId: planId || null,
    termLabel: termLabel(months),
    priceLabel: priceText || currencySymbol(currency) + priceCentsText(priceCents),
    reportAllowance: item.reportAllowance,
    reportAllowanceValueAmount: item.reportAllowanceValueAmount,
  }
}

const positiveOrNull = (value: unknown) => (isPositiveCount(value) ? value : null)

/** What a membership costs at least. Of two equally cheap offers the one listed first. */
export function cheapestMonthlyTierPrice(
  offers: readonly TierOffer[],
): { cents: number; currency: string } | null {
  const [cheapest] = offers
    .filter(({ months }) => months === 1)
    .sort((one, other) => one.priceCents - other.priceCents)
  return cheapest ? { cents: cheapest.priceCents, currency: cheapest.currency } : null
}

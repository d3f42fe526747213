/*
 * Lists what the sample shop sells: memberships, report cards and credit packs, along with their
 * campaign prices. Each list is computed once at load from small price tables, and the ids are put
 * together from the same values as the offers. Other tables and the sample wallet refer to offers
 * by these ids, so a change to a name, a quantity or an id pattern has to be carried over there.
 * Prices are in minor units, as text in priceAmount and formatted in priceText.
 */
import type { CreditPackOffer } from '@/api/commerce/parseCreditPackOffers.ts'
import type { ReportAllowance } from '@/api/commerce/parseReportAllowance.ts'
import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import { REPORT_NOUNS, type ReportType, rowsByType } from '@/shared/reports/reportTypes.ts'

const LAUNCHED_AT = '2026-01-01T00:00:00Z'
/**
 * Turns minor units into a price with two decimals: 1990 becomes ¥19.90.
 */
const yuan = (minor: number) => `¥${(minor / 100).toFixed(2)}`

/**
 * prices runs parallel to TERMS, and cards follows the order in which they are unpacked below:
 * bazi, liuyao, hepan, zeshi, ceming. Reordering one side alone would silently give wrong offers.
 */
const TIERS = [
  {
    slot: 'subscription_basic',
    name: 'Basic',
    prices: [1990, 5490, 19900],
    credits: '100000',
    cards: [1, 1, 0, 1, 1],
    worth: '4600',
  },
  {
    slot: 'subscription_plus',
    name: 'Plus',
    prices: [3990, 10900, 39900],
    credits: '300000',
    cards: [1, 2, 1, 2, 1],
    worth: '9800',
  },
  {
    slot: 'subscription_pro',
    name: 'Pro',
    prices: [7990, 21900, 79900],
    credits: '800000',
    cards: [2, 4, 2, 4, 2],
    worth: '19600',
  },
] as const
const TERMS = [1, 3, 12]
/** The first month costs less for someone who has never been a member. */
const FIRST_MONTH_CENTS = [990, 1990, 3990]
/**
 * Indexed by tier, like FIRST_MONTH_CENTS, and not by term.
 */
const YEAR_CAMPAIGN_CENTS = [16900, 33900, 67900]

/**
 * Three tiers times three terms give nine offers. Plus for 12 months, for instance, becomes
 * sku-plus-12 with rank 2, price 39900 and campaign price 33900; its first purchase price is null,
 * as only one-month offers have one. For shorter terms campaignPriceCents is absent, not null.
 */
export const SUBSCRIPTION_OFFERS = TIERS.flatMap((tier, rank) =>
  TERMS.map((months, term) => {
    const [bazi, liuyao, hepan, zeshi, ceming] = tier.cards
    const price = tier.prices[term] ?? 0
    return {
      id: `sku-${tier.name.toLowerCase()}-${months}`,
      productType: tier.slot,
      cycleMonths: months,
      title: tier.name,
      rank: rank + 1,
      priceAmount: String(price),
      priceText: yuan(price),
      currency: 'CNY',
      monthlyCredits: tier.credits,
      firstPurchasePriceCents: months === 1 ? (FIRST_MONTH_CENTS[rank] ?? null) : null,
      ...(months === 12 && { campaignPriceCents: YEAR_CAMPAIGN_CENTS[rank] }),
      planId: `plan-${tier.name.toLowerCase()}-${months}`,
      status: 'active',
      effectiveFrom: LAUNCHED_AT,
      effectiveTo: null,
      createdAt: LAUNCHED_AT,
      reportAllowance: { bazi, liuyao, hepan, zeshi, ceming } satisfies ReportAllowance,
      reportAllowanceValueAmount: tier.worth,
    }
  }),
)
export type SubscriptionOffer = (typeof SUBSCRIPTION_OFFERS)[number]

const CARD_PRICES: Readonly<Record<ReportType, number>> = {
  bazi: 1990,
  liuyao: 990,
  hepan: 1990,
  zeshi: 990,
  ceming: 990,
  guanxiang: 1290,
}
const cardOffer = (reportCardType: ReportType, packQuantity: number, price: number): ReportCardOffer => ({
  orgSkuId: `card-${reportCardType}-${packQuantity}`,
  reportCardType,
  packQuantity,
  title: `${REPORT_NOUNS[reportCardType]}报告卡`,
  priceAmount: String(price),
  currency: 'CNY',
})

/**
 * Single cards of each type, then one pack of five that costs 4490 instead of 5 × 990 = 4950.
 */
export const REPORT_CARD_OFFERS = [
  ...rowsByType(CARD_PRICES).map(([type, price]) => cardOffer(type, 1, price)),
  cardOffer('liuyao', 5, 4490),
]
/**
 * These ids must equal the ones built for the card and credit offers, or the campaign price finds
 * no offer.
 */
export const CAMPAIGN_PRICES = [
  { orgSkuId: 'card-liuyao-5', campaignPriceCents: 3690 },
  { orgSkuId: 'credits-500000', campaignPriceCents: 4990 },
]

/**
 * credits is text in the offer and becomes a number only for the title: '150000' gives 15 万积分.
 */
export const CREDIT_PACK_OFFERS = [
  { credits: '50000', price: 600 },
  { credits: '150000', price: 1800 },
  { credits: '300000', price: 3500 },
  { credits: '500000', price: 5800 },
].map(
  ({ credits, price }): CreditPackOffer => ({
    orgSkuId: `credits-${credits}`,
    credits,
    title: `${Number(credits) / 10_000} 万积分`,
    priceAmount: String(price),
    priceText: yuan(price),
    currency: 'CNY',
  }),
)

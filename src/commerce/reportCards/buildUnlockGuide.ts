/*
 * Decides what a user without a card is offered: a membership, an upgrade, a single card, or just
 * a notice to close. The first question is whether some tier would help with this report; if none
 * would, the guide sells a card alone or says why it can't. Otherwise membership comes first and
 * the card second. The functions are pure, and a missing overview, catalog or offer leads to
 * plainer texts, not to an error.
 */
import { ALLOWANCE_REPORT_TYPES } from '@/api/commerce/parseReportAllowance.ts'
import type { ReportCardGuideCatalog } from '@/api/commerce/parseReportCardGuideCatalog.ts'
import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import type { SubscriptionOverview } from '@/api/membershipEndpoints.ts'
import type { SubscriptionSlot } from '@/shared/payments/subscriptionProducts.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { isOneOf } from '@/shared/values.ts'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'
import { bringsCards, helpsWithReport } from '../membership/reportUnlockTier.ts'
import { directBuyLabel, formatMonthlyFrom, priceCentsText, singleUsePrice } from '../priceTexts.ts'

export type UnlockGuideRoute = 'subscribe' | 'upgrade' | 'buy' | 'close'

/** What a user without a card for the report is offered. */
export interface UnlockGuideModel {
  /** "highest": no membership brings the user more such cards than their own. */
  tier: 'none' | 'upgradable' | 'highest'
  title: string
  subline: string
  primaryLabel: string
  primaryRoute: UnlockGuideRoute
  secondaryLabel: string | null
  secondaryRoute: 'buy' | null
}

export const TOP_SUBSCRIPTION_PRODUCT: SubscriptionSlot = 'subscription_pro'

/** `notForSaleText`: why nobody can buy a card now, where there is no offer. */
export function buildUnlockGuide(
  overview: SubscriptionOverview | null,
  reportType: ReportType | null,
  offer: ReportCardOffer | null,
  catalog: ReportCardGuideCatalog | null,
  notForSaleText: string,
): UnlockGuideModel {
  const cardName = reportType ? REPORT_CARD_NAMES[reportType] : '报告卡'
  const title = `${cardName}不足`
  const price = singleUsePrice(offer)
  // Membership goes by the presence of a subscription; its status isn't looked at.
  const isMember = Boolean(overview?.subscription)
  const tiers = catalog?.subscriptionTiers ?? []
  const ownSlot = isMember ? overview?.plan?.slot : undefined
  const own = tiers.find(({ productType }) => productType === ownSlot)

  // The top slot is recognised by its name, so this works without a catalog as well. For others
  // own may be undefined, and the tiers are then judged without a rank to beat.
  if (ownSlot === TOP_SUBSCRIPTION_PRODUCT || !isAnyHelpful(tiers, reportType, own?.rank)) {
    const tier = isMember ? 'highest' : 'none'
    const only = { tier, title, secondaryLabel: null, secondaryRoute: null } as const
    // This has to come before the text about used-up cards, since the button below it promises a
    // purchase.
    if (!price) return { ...only, subline: notForSaleText, primaryLabel: '我知道了', primaryRoute: 'close' }
    // Only a member whose plan brings this type can have used such cards up. Others read the
    // price: a Pro member who wants "guanxiang" sees "9.90 元/次".
    const hadCards = isMember && reportType !== null && bringsCards(own ?? {}, reportType)
    return {
      ...only,
      subline: hadCards ? `本期赠送的${cardName}已用完` : price,
      primaryLabel: `购买${cardName} · 解锁`,
      primaryRoute: 'buy',
    }
  }

  const buyLabel = directBuyLabel(offer)
  // Label and route are null together, so there is never a button without a way to go.
  const secondary = { secondaryLabel: buyLabel, secondaryRoute: buyLabel ? ('buy' as const) : null }
  if (isMember) {
    return {
      tier: 'upgradable',
      title,
      subline: `升级更高档，${cardName}更多`,
      primaryLabel: '升级会员 · 解锁',
      primaryRoute: 'upgrade',
      ...secondary,
    }
  }
  return {
    tier: 'none',
    title,
    subline: tierAllowanceSubline(catalog, reportType, cardName) ?? `开通会员，每月赠${cardName}`,
    primaryLabel: '开通会员 · 解锁',
    primaryRoute: 'subscribe',
    ...secondary,
  }
}

/** Where the tiers are unknown, one may be. */
function isAnyHelpful(
  tiers: ReportCardGuideCatalog['subscriptionTiers'],
  reportType: ReportType | null,
  ownRank?: number,
): boolean {
  // With no known type it can't be ruled out that a membership helps.
  if (!reportType) return true
  if (tiers.length === 0) return bringsCards({}, reportType)
  return tiers.some(tier => helpsWithReport(tier, reportType, ownRank))
}

/** The cheapest way to get such cards every month. */
function tierAllowanceSubline(
  catalog: ReportCardGuideCatalog | null,
  reportType: ReportType | null,
  cardName: string,
): string | null {
  if (!catalog || !isOneOf(ALLOWANCE_REPORT_TYPES, reportType)) return null
  // The filter makes a new array, so sorting leaves the catalog's own order alone. The order goes
  // by rank: of ranks 3, 2 and 1 with allowances 2, 2 and 0, rank 2 is taken.
  const [tier] = catalog.subscriptionTiers
    .filter(({ reportAllowance }) => (reportAllowance?.[reportType] ?? 0) > 0)
    .sort((a, b) => a.rank - b.rank)
  if (!tier) return null

  const firstPrice = catalog.firstPurchaseEligible ? tier.firstPurchasePriceCents : null
  // Both prices are in cents, the regular one as text. A user not eligible, or a tier without a
  // first price, falls back to the regular one: "1990" becomes 19.9.
  const amount = priceCentsText(firstPrice ?? Number(tier.priceAmount))
  return `${tier.title} ${formatMonthlyFrom(amount, tier.currency)}，每月赠${cardName}`
}

import { ALLOWANCE_REPORT_TYPES } from '@/api/commerce/parseReportAllowance.ts'
import type { ReportCardGuideCatalog } from '@/api/commerce/parseReportCardGuideCatalog.ts'
import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import type { SubscriptionOverview } from '@/api/membershipEndpoints.ts'
import type { SubscriptionSlot } from '@/shared/payments/subscriptionProducts.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { isOneOf } from '@/shared/values.ts'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'
import { directBuyLabel, formatMonthlyFrom, priceCentsText } from '../priceTexts.ts'

export type UnlockGuideRoute = 'subscribe' | 'upgrade' | 'buy'

/** What a user without a card for the report is offered. */
export interface UnlockGuideModel {
  tier: 'none' | 'upgradable' | 'highest'
  title: string
  subline: string
  primaryLabel: string
  primaryRoute: UnlockGuideRoute
  secondaryLabel: string | null
  secondaryRoute: 'buy' | null
}

export const TOP_SUBSCRIPTION_PRODUCT: SubscriptionSlot = 'subscription_pro'

export function buildUnlockGuide(
  overview: SubscriptionOverview | null,
  reportType: ReportType | null,
  offer: ReportCardOffer | null,
  catalog: ReportCardGuideCatalog | null,
): UnlockGuideModel {
  const cardName = reportType ? REPORT_CARD_NAMES[reportType] : '报告卡'
  const title = `${cardName}不足`
  const buyLabel = directBuyLabel(offer)
  const secondary = { secondaryLabel: buyLabel, secondaryRoute: buyLabel ? ('buy' as const) : null }

  if (!overview?.subscription) {
    return {
      tier: 'none',
      title,
      subline: tierAllowanceSubline(catalog, reportType, cardName) ?? `开通会员，每月赠${cardName}`,
      primaryLabel: '开通会员 · 解锁',
      primaryRoute: 'subscribe',
      ...secondary,
    }
  }
  if (overview.plan?.slot === TOP_SUBSCRIPTION_PRODUCT && buyLabel) {
    return {
      tier: 'highest',
      title,
      subline: `本期赠送的${cardName}已用完`,
      primaryLabel: `购买${cardName} · 解锁`,
      primaryRoute: 'buy',
      secondaryLabel: null,
      secondaryRoute: null,
    }
  }
  return {
    tier: 'upgradable',
    title,
    subline: `升级更高档，${cardName}更多`,
    primaryLabel: '升级会员 · 解锁',
    primaryRoute: 'upgrade',
    ...secondary,
  }
}

/** The cheapest way to get such cards every month. */
function tierAllowanceSubline(
  catalog: ReportCardGuideCatalog | null,
  reportType: ReportType | null,
  cardName: string,
): string | null {
  if (!catalog || !isOneOf(ALLOWANCE_REPORT_TYPES, reportType)) return null
  const [tier] = catalog.subscriptionTiers
    .filter(({ reportAllowance }) => (reportAllowance?.[reportType] ?? 0) > 0)
    .sort((a, b) => a.rank - b.rank)
  if (!tier) return null

  const firstPrice = catalog.firstPurchaseEligible ? tier.firstPurchasePriceCents : null
  const amount = priceCentsText(firstPrice ?? Number(tier.priceAmount))
  return `${tier.title} ${formatMonthlyFrom(amount, tier.currency)}，每月赠${cardName}`
}

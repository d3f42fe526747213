import { quietApiClient } from '@/api/apiClient.ts'
import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import { arePurchasesBlocked } from '@/payments/readiness/usePurchasesBlocked.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { SHELL_PURCHASE_BLOCKED_NOTICE } from '../PurchasesBlockedNotice.tsx'
import { buildUnlockGuide, type UnlockGuideModel } from './buildUnlockGuide.ts'
import { CARD_PURCHASE_TOASTS } from './purchase/cardPurchaseTexts.ts'
import { cachedReportCardOffers, loadReportCardGuideCatalog } from './reportCardOffers.ts'

export interface UnlockTarget {
  artifactId: string
  reportType: ReportType | null
}

/** The user has no card for this report. */
export interface Shortage {
  target: UnlockTarget
  guide: UnlockGuideModel
  /** The card that can be bought for it. */
  offer: ReportCardOffer | null
}

/** What can't be loaded is left out of the guide. */
export async function loadShortage(target: UnlockTarget): Promise<Shortage> {
  const [overview, catalog] = await Promise.all([
    quietApiClient.getMySubscription().catch(() => null),
    loadReportCardGuideCatalog().catch(() => null),
  ])
  const { reportType } = target
  const offer = cheapestSingleCard(catalog?.offers ?? cachedReportCardOffers(), reportType)
  const notForSaleText = arePurchasesBlocked()
    ? SHELL_PURCHASE_BLOCKED_NOTICE
    : CARD_PURCHASE_TOASTS.notForSale
  return { target, offer, guide: buildUnlockGuide(overview, reportType, offer, catalog, notForSaleText) }
}

/** Of two equally cheap offers the one listed first. Prices may be longer than a number holds. */
export function cheapestSingleCard(
  offers: readonly ReportCardOffer[],
  reportType: ReportType | null,
): ReportCardOffer | null {
  return offers
    .filter(({ reportCardType, packQuantity }) => reportCardType === reportType && packQuantity === 1)
    .reduce<ReportCardOffer | null>(
      (cheapest, offer) =>
        cheapest && BigInt(cheapest.priceAmount) <= BigInt(offer.priceAmount) ? cheapest : offer,
      null,
    )
}

/*
 * Builds the catalog for a buyer who may choose between single cards and memberships that bring
 * cards. The body must be an object with an eligibility flag and a list of items, or the call
 * throws. Card offers are read by parseReportCardOffers from the whole body, memberships by
 * parseSubscriptionTier from the items.
 */
import { isSupportedCurrency, type SupportedCurrency } from '@/shared/payments/MinorAmount.ts'
import {
  isBoundedText,
  isCount,
  isPlainObject,
  isPositiveCount,
  isPositiveIntegerText,
  type PlainObject,
} from '@/shared/values.ts'
import { parseReportAllowance, type ReportAllowance } from './parseReportAllowance.ts'
import { parseReportCardOffers, type ReportCardOffer } from './parseReportCardOffers.ts'
import { ReportCardPurchaseContractError } from './ReportCardPurchaseContractError.ts'

export interface SubscriptionTierOffer {
  productType: string
  rank: number
  title: string
  /** Minor units, as digits. */
  priceAmount: string
  /**
   * Null has to be sent outright where there is no such price; a membership without this key is
   * left out.
   */
  firstPurchasePriceCents: number | null
  currency?: SupportedCurrency
  reportAllowance?: ReportAllowance
}

export interface ReportCardGuideCatalog {
  offers: ReportCardOffer[]
  firstPurchaseEligible: boolean
  /** Memberships that bring cards, too. */
  subscriptionTiers: SubscriptionTierOffer[]
}

/** A broken card offer fails the call; a broken membership is only left out. */
export function parseReportCardGuideCatalog(body: unknown): ReportCardGuideCatalog {
  if (!isPlainObject(body) || typeof body.firstPurchaseEligible !== 'boolean' || !Array.isArray(body.items)) {
    throw new ReportCardPurchaseContractError('report-card guide catalog is missing')
  }
  return {
    offers: parseReportCardOffers(body),
    firstPurchaseEligible: body.firstPurchaseEligible,
    subscriptionTiers: body.items.filter(isPlainObject).flatMap(item => parseSubscriptionTier(item) ?? []),
  }
}

/**
 * Also sorts out what is no membership: a productType without the "subscription_" prefix gives
 * null, just as a broken field does, and the caller flattens both away.
 */
function parseSubscriptionTier(item: PlainObject): SubscriptionTierOffer | null {
  const { productType, rank, title, priceAmount, firstPurchasePriceCents, currency } = item
  if (
    !isBoundedText(productType, 64) ||
    !productType.startsWith('subscription_') ||
    !isCount(rank) ||
    !isBoundedText(title, 200) ||
    !isPositiveIntegerText(priceAmount) ||
    !(firstPurchasePriceCents === null || isPositiveCount(firstPurchasePriceCents)) ||
    !(currency === undefined || isSupportedCurrency(currency))
  ) {
    return null
  }
  // Comes after the checks because a malformed allowance costs only itself: the tier stays on
  // offer without it. An unsupported currency, by contrast, drops the whole tier.
  const reportAllowance = parseReportAllowance(item.reportAllowance)
  return {
    productType,
    rank,
    title,
    priceAmount,
    firstPurchasePriceCents,
    ...(currency && { currency }),
    ...(reportAllowance && { reportAllowance }),
  }
}

/*
 * Turns an untyped response body into a list of priced report-card offers. The walk over the body
 * is left to parsePricedOffers, which gets the list key, a name and parseReportCardOffer as the
 * check for a single entry.
 */
import { isSupportedCurrency, type SupportedCurrency } from '@/shared/payments/MinorAmount.ts'
import { isReportType, type ReportType } from '@/shared/reports/reportTypes.ts'
import { hasExactKeys, isBoundedText, isPositiveCount, isPositiveIntegerText } from '@/shared/values.ts'
import { parsePricedOffers } from './parsePricedOffers.ts'

export interface ReportCardOffer {
  orgSkuId: string
  reportCardType: ReportType
  packQuantity: number
  title: string
  /** Minor units, as digits. */
  priceAmount: string
  currency: SupportedCurrency
  /**
   * Not in KEYS and not copied by parseReportCardOffer, so offers parsed here come without it.
   */
  campaignPriceCents?: number
}

const KEYS = ['orgSkuId', 'reportCardType', 'packQuantity', 'title', 'priceAmount', 'currency'] as const

export const parseReportCardOffers = (body: unknown): ReportCardOffer[] =>
  parsePricedOffers(body, { name: 'report-card', list: 'reportCardOffers', parseOffer: parseReportCardOffer })

function parseReportCardOffer(value: unknown): ReportCardOffer | null {
  if (!hasExactKeys(value, KEYS)) return null
  const { orgSkuId, reportCardType, packQuantity, title, priceAmount, currency } = value
  // One failed check turns the whole entry into null; no field is repaired or defaulted.
  return isBoundedText(orgSkuId, 64) &&
    isReportType(reportCardType) &&
    isPositiveCount(packQuantity) &&
    isBoundedText(title, 200) &&
    isPositiveIntegerText(priceAmount) &&
    isSupportedCurrency(currency)
    ? { orgSkuId, reportCardType, packQuantity, title, priceAmount, currency }
    : null
}

import { isNonNegativeIntegerText, isPlainObject, type PlainObject } from '@/shared/values.ts'
import { parseReportAllowance, type ReportAllowance } from './parseReportAllowance.ts'

/** A membership of one tier and term. Only allowance and currency are checked; the rest is as the server sent it. */
export interface OrgSku {
  id: string
  productType: string
  cycleMonths?: number | string
  title?: string
  rank?: number | string
  /** Minor units, as digits. */
  priceAmount?: string
  priceText?: string | null
  currency?: string
  monthlyCredits?: string | null
  firstPurchasePriceCents?: number | null
  campaignPriceCents?: number | null
  planId?: string | null
  status?: string
  effectiveFrom?: string
  effectiveTo?: string | null
  createdAt?: string
  reportAllowance?: ReportAllowance
  /** What the month's cards are worth: minor units, as digits. */
  reportAllowanceValueAmount?: string
}

export interface OrgSkuCatalog {
  orgName?: string
  firstPurchaseEligible?: boolean
  items?: OrgSku[]
  subscriptionTermOffers?: OrgSku[]
  xpayAutoRenewVisible?: boolean
}

/** Keeps whatever it doesn't know, and drops what it knows to be malformed. */
export function parseOrgSkuListing(body: unknown): OrgSkuCatalog {
  if (!isPlainObject(body)) return body as OrgSkuCatalog
  const { xpayAutoRenewVisible, ...rest } = body
  const catalog = { ...rest, ...(typeof xpayAutoRenewVisible === 'boolean' && { xpayAutoRenewVisible }) }
  if (!Array.isArray(body.items)) return catalog
  const { subscriptionTermOffers } = body
  return {
    ...catalog,
    items: body.items.map(cleanSku),
    ...(Array.isArray(subscriptionTermOffers) && {
      subscriptionTermOffers: subscriptionTermOffers.map(cleanSku),
    }),
  }
}

function cleanSku(entry: unknown): OrgSku {
  if (!isPlainObject(entry)) return entry as OrgSku
  const { reportAllowance, reportAllowanceValueAmount, currency, ...rest } = entry
  const allowance = parseReportAllowance(reportAllowance)
  const sku: PlainObject = { ...rest }
  if (allowance) sku.reportAllowance = allowance
  if (typeof currency === 'string') sku.currency = currency
  if (isNonNegativeIntegerText(reportAllowanceValueAmount)) {
    sku.reportAllowanceValueAmount = reportAllowanceValueAmount
  }
  return sku as unknown as OrgSku
}

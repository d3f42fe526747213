/*
 * Fetches what is for sale and hands the answer to the parser for the kind of offer wanted. Most
 * of the methods read the same catalog through getCatalog and differ in the part they take from
 * it, so calling two of them makes two requests. Apple's catalog and the two safe ones have routes
 * of their own.
 */
import type { PaymentRequestContext } from '@/shared/payments/PaymentContext.ts'
import type { ApiCalls } from '../apiCalls.ts'
import { parseCreditPackOffers } from './parseCreditPackOffers.ts'
import { type OrgSkuCatalog, parseOrgSkuListing } from './parseOrgSkuListing.ts'
import { parseReportCardGuideCatalog } from './parseReportCardGuideCatalog.ts'
import { parseReportCardOffers } from './parseReportCardOffers.ts'
import { paymentContextHeaders } from './paymentHeaders.ts'

/** What is for sale. The "safe" catalogs are for a visitor without a payment context. */
export function offerEndpoints({ get }: ApiCalls) {
  // Without a context, headers is undefined and no payment headers are added. Just the report-card
  // methods allow that; the others require a context.
  const getCatalog = (context?: PaymentRequestContext) =>
    get('/v1/me/org-sku', { headers: context && paymentContextHeaders(context) })
  const listMyOrgSkus = async (context: PaymentRequestContext) =>
    parseOrgSkuListing(await getCatalog(context))

  return {
    listMyOrgSkus,
    // The answer is typed but not parsed, unlike that of listMyOrgSkus.
    listMyAppleOrgSkus: (context: PaymentRequestContext) =>
      get<OrgSkuCatalog>('/v1/me/org-sku/apple', { headers: paymentContextHeaders(context) }),
    // Term offers win as soon as there is one. An empty list counts as none and falls back to
    // items, and then to an empty list, so the caller can loop without a check.
    listSubscriptionOffers: async (context: PaymentRequestContext) => {
      const { subscriptionTermOffers, items } = await listMyOrgSkus(context)
      return subscriptionTermOffers?.length ? subscriptionTermOffers : (items ?? [])
    },

    listReportCardOffers: async (context?: PaymentRequestContext) =>
      parseReportCardOffers(await getCatalog(context)),
    listReportCardOfferCatalog: async (context?: PaymentRequestContext) =>
      parseReportCardGuideCatalog(await getCatalog(context)),
    // Wrapped in an object with offers, the field name that the guide catalog uses too.
    listReportCardSafeCatalog: async () => ({
      offers: parseReportCardOffers(await get('/v1/me/org-sku/report-cards')),
    }),

    listCreditPackOffers: async (context: PaymentRequestContext) =>
      parseCreditPackOffers(await getCatalog(context)),
    // The same parser as with a context, so both routes give offers of the same shape and fail
    // alike.
    listCreditPackSafeCatalog: async () => parseCreditPackOffers(await get('/v1/me/org-sku/credit-packs')),
  }
}

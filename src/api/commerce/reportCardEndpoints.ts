/*
 * Builds the API calls for report cards: listing and spending them, and buying more. A purchase
 * runs through preview, checkout and status, where the checkout sends the fingerprint from the
 * preview and the status is read by transaction id. Most answers go through a parser of their own;
 * the last three calls return theirs as unknown. The parsers differ on bad input: preview and
 * unlock throw, purchase status reports it as unsupported, and usages drops it.
 */
import type { PaymentRequestContext } from '@/shared/payments/PaymentContext.ts'
import type { ReportCardIntent } from '@/shared/payments/PaymentIntent.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import type { ApiCalls } from '../apiCalls.ts'
import { path } from '../requestParts.ts'
import { parseReportCardCheckout } from './parseOfferCheckout.ts'
import { parseReportCardInventory } from './parseReportCardInventory.ts'
import { parseReportCardPurchasePreview } from './parseReportCardPurchasePreview.ts'
import { parseReportCardPurchaseStatus } from './parseReportCardPurchaseStatus.ts'
import { parseReportCardUnlock } from './parseReportCardUnlock.ts'
import { parseReportCardUsages } from './parseReportCardUsages.ts'
import { type PaymentFlow, paymentContextHeaders, paymentFlowHeaders } from './paymentHeaders.ts'

/**
 * Shared by the usage list and the ledger.
 */
interface UsagePageOptions {
  cursor?: string
  limit?: number
  reportType?: ReportType
}

export interface ReportCardCheckoutRequest {
  intent: ReportCardIntent
  previewFingerprint: string
  /** The same for every try of one purchase, so that it is charged once. */
  idempotencyKey: string
  launchProof?: unknown
}

/** Cards that unlock reports: hold them, spend them, buy them. */
export function reportCardEndpoints({ get, post }: ApiCalls) {
  return {
    getMyReportCardInventory: async () =>
      parseReportCardInventory(await get('/v1/me/report-cards/inventory')),
    // An empty cursor is sent as none, which asks for the first page. Pass the nextCursor of the
    // last answer to go on.
    getMyReportCardUsages: async ({ cursor, limit, reportType }: UsagePageOptions = {}) =>
      parseReportCardUsages(
        await get('/v1/me/report-cards/usages', {
          query: { cursor: cursor || undefined, limit, reportType },
        }),
      ),
    // Here the idempotency key travels in the body, not in a header as at checkout. After a thrown
    // error the card may be spent, so try again with the same key.
    consumeReportCardForReport: async (request: { artifactId: string; idempotencyKey: string }) =>
      parseReportCardUnlock(await post('/v1/me/report-cards/consume', request)),

    // The intent is used twice: it is sent to the server, and then the answer is held against it,
    // so that a price for another SKU throws.
    previewReportCardPurchase: async (
      { intent }: { intent: ReportCardIntent },
      context: PaymentRequestContext,
    ) => {
      const body = { requestType: 'single_intent', intent }
      const headers = paymentContextHeaders(context)
      return parseReportCardPurchasePreview(
        await post('/v1/me/billing/offer-preview', body, { headers }),
        intent,
      )
    },
    // Picks the body fields by name, which keeps the idempotency key in its header.
    checkoutReportCardPurchase: async (
      { intent, previewFingerprint, launchProof, idempotencyKey }: ReportCardCheckoutRequest,
      context: PaymentRequestContext,
    ) => {
      const body = { intent, previewFingerprint, launchProof }
      const headers = { 'Idempotency-Key': idempotencyKey, ...paymentContextHeaders(context) }
      return parseReportCardCheckout(await post('/v1/me/billing/offer-checkout', body, { headers }))
    },
    // A body that can't be read comes back as kind 'unsupported', but a failed request can still
    // reject.
    getReportCardPurchaseStatus: async (paymentTransactionId: string, flow?: PaymentFlow) =>
      parseReportCardPurchaseStatus(
        await get(path`/v1/me/report-card-purchases/${paymentTransactionId}`, {
          headers: paymentFlowHeaders(flow),
        }),
      ),

    // This answer and the next two are unchecked; validate them before use.
    getMyReportCardProducts: () => get<unknown>('/v1/me/report-card-products'),
    getMyReportCardBalances: () => get<unknown>('/v1/me/report-cards'),
    getMyReportCardLedger: ({ reportType, cursor, limit }: UsagePageOptions = {}) =>
      get<unknown>('/v1/me/report-cards/ledger', {
        query: { reportType, cursor: cursor || undefined, limit },
      }),
  }
}

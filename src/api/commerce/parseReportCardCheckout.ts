/*
 * Labels a checked checkout as a report card purchase; all checking and throwing is left to
 * parseOfferCheckout.
 */
import { type OfferCheckout, parseOfferCheckout } from './parseOfferCheckout.ts'

export interface ReportCardCheckout extends OfferCheckout {
  type: 'report_card_purchase'
  schemaVersion: 'payment_checkout.v1'
}

export function parseReportCardCheckout(body: unknown): ReportCardCheckout {
  return { type: 'report_card_purchase', schemaVersion: 'payment_checkout.v1', ...parseOfferCheckout(body) }
}

/*
 * Checks a checkout response field by field and rebuilds it from the known fields. A wrong field
 * throws the error of invalidCheckout, and a launch, if there is one, goes on to
 * parseClientLaunch, which throws the same error. parseReportCardCheckout only adds labels to that
 * result.
 */
import { isCheckoutAmount, type MinorAmount } from '@/shared/payments/MinorAmount.ts'
import {
  isValidPaymentPresentation,
  type PaymentPresentation,
} from '@/shared/payments/PaymentPresentation.ts'
import { PAYMENT_STATUSES, type PaymentStatus } from '@/shared/payments/paymentStatus.ts'
import { isBoundedText, isOneOf, isPlainObject } from '@/shared/values.ts'
import { type ClientLaunch, invalidCheckout, parseClientLaunch } from './parseClientLaunch.ts'

const CHECKOUT_OUTCOMES = ['created', 'reused'] as const

export interface OfferCheckout {
  /** "reused": this purchase was checked out before, under the same key. */
  outcome: (typeof CHECKOUT_OUTCOMES)[number]
  paymentTransactionId: string
  status: PaymentStatus
  amount: MinorAmount
  presentation: PaymentPresentation
  /** Nothing to launch: the status tells the rest. */
  clientLaunch?: ClientLaunch
}

export interface ReportCardCheckout extends OfferCheckout {
  type: 'report_card_purchase'
  schemaVersion: 'payment_checkout.v1'
}

export function parseReportCardCheckout(body: unknown): ReportCardCheckout {
  // Both labels are set here and not read from the body, so they say nothing about what the server
  // sent.
  return { type: 'report_card_purchase', schemaVersion: 'payment_checkout.v1', ...parseOfferCheckout(body) }
}

export function parseOfferCheckout(body: unknown): OfferCheckout {
  if (!isPlainObject(body)) throw invalidCheckout()
  const { outcome, paymentTransactionId, status, amount, presentation, clientLaunch } = body
  if (
    !isOneOf(CHECKOUT_OUTCOMES, outcome) ||
    !isBoundedText(paymentTransactionId, 80) ||
    !isOneOf(PAYMENT_STATUSES, status) ||
    !isCheckoutAmount(amount) ||
    !isValidPaymentPresentation(presentation)
  ) {
    throw invalidCheckout()
  }
  // Only an undefined clientLaunch counts as left out, and then the key is absent from the result.
  // Null is handed to parseClientLaunch, which refuses it and so fails the whole checkout.
  return {
    outcome,
    paymentTransactionId,
    status,
    amount,
    presentation,
    ...(clientLaunch !== undefined && { clientLaunch: parseClientLaunch(clientLaunch) }),
  }
}

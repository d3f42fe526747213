import { isText } from '../isText.ts'
import { asPlainObject } from '../values.ts'

/** This client can't take the payment itself. */
export const PAYMENT_CONTEXT_SURFACE_UNAVAILABLE = 'PAYMENT_CONTEXT_SURFACE_UNAVAILABLE'
export const PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED = 'PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED'
export const PAYMENT_ROUTE_UNAVAILABLE = 'PAYMENT_ROUTE_UNAVAILABLE'

/** Pay here, or go on in the WeChat mini-program. */
export type PaymentRoute = 'local_launch' | 'mini_program_handoff'

/** What a payment has met so far; each part as it came from the server. */
export interface PaymentRouteSignal {
  error?: unknown
  offers?: unknown
  preview?: unknown
  offer?: unknown
}

export function choosePaymentRoute({ error, offers, preview, offer }: PaymentRouteSignal = {}): PaymentRoute {
  const needsHandoff =
    isHandoffRequiredError(error) ||
    isSurfaceUnavailableError(error) ||
    onlyRouteUnavailableOffers(offers) ||
    previewNeedsHandoff(preview) ||
    isRouteUnavailableOffer(offer)
  return needsHandoff ? 'mini_program_handoff' : 'local_launch'
}

export const isHandoffRequiredError = (error: unknown) =>
  paymentErrorCode(error) === PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED

export const isSurfaceUnavailableError = (error: unknown) =>
  paymentErrorCode(error) === PAYMENT_CONTEXT_SURFACE_UNAVAILABLE

/** The code of a failure, or of the refusal that it carries. */
export function paymentErrorCode(value: unknown): string | undefined {
  const failure = asPlainObject(value)
  return [failure, failure?.body, failure?.error].map(part => asPlainObject(part)?.code).find(isText)
}

export function previewNeedsHandoff(preview: unknown): boolean {
  return onlyRouteUnavailableOffers(asPlainObject(preview)?.options)
}

export function onlyRouteUnavailableOffers(offers: unknown): boolean {
  return (
    Array.isArray(offers) &&
    offers.some(isRouteUnavailableOffer) &&
    !offers.some(offer => asPlainObject(offer)?.available === true)
  )
}

export function isRouteUnavailableOffer(offer: unknown): boolean {
  const { available, reasonCode } = asPlainObject(offer) ?? {}
  return available === false && reasonCode === PAYMENT_ROUTE_UNAVAILABLE
}

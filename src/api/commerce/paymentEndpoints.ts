/*
 * Builds the payment calls of the API client on top of the given get and post. A purchase goes
 * from an offer preview to a checkout that sends back the preview's fingerprint, and then to
 * reading the transaction's status. The hand-off calls are a second route: one is created, claimed
 * by token, checked out by its id and asked for its status. Preview and both checkouts send the
 * full payment context; the other calls send at most a flow id or nothing.
 */
import type { PaymentRequestContext } from '@/shared/payments/PaymentContext.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import type { PaymentHandoffRecord, PaymentHandoffStatus } from '@/shared/payments/paymentHandoff.ts'
import { isIdempotencyKey } from '@/shared/payments/paymentIds.ts'
import type { PaymentTransactionStatus } from '@/shared/payments/paymentStatus.ts'
import type { ApiCalls } from '../apiCalls.ts'
import { path } from '../requestParts.ts'
import { normalizeOfferPreview } from './normalizeOfferPreview.ts'
import { parseOfferCheckout } from './parseOfferCheckout.ts'
import { type PaymentFlow, paymentContextHeaders, paymentFlowHeaders } from './paymentHeaders.ts'

/**
 * A subscription catalog is asked for without an intent; the single intent needs one.
 */
export type OfferPreviewRequest =
  { requestType: 'single_intent'; intent: PaymentIntent } | { requestType: 'subscription_catalog' }

export interface HandoffCheckoutRequest {
  intent: PaymentIntent
  /** Of the priced offer that the user confirmed. */
  previewFingerprint: string
  /** Of the renewal terms that the user accepted. */
  termsVersion?: string | null
  launchProof?: unknown
}

export interface OfferCheckoutRequest extends HandoffCheckoutRequest {
  /** The same for every try of one purchase, so that it is charged once. */
  idempotencyKey: string
}

/**
 * What the claiming side gets in exchange for the token: the purchase to make and enough of the
 * product to show it.
 */
export interface ClaimedPaymentHandoff {
  handoffId: string
  intent: PaymentIntent
  product: { title: string; purchaseQuantity: number }
}

/**
 * Shared by both checkouts. Fields are picked by name, so the idempotencyKey of an
 * OfferCheckoutRequest stays out of the body and travels as a header.
 */
const checkoutBody = ({ intent, previewFingerprint, termsVersion, launchProof }: HandoffCheckoutRequest) => ({
  intent,
  previewFingerprint,
  termsVersion,
  launchProof,
})

/** Price, pay and ask how it went; or let the WeChat mini-program take the payment over. */
export function paymentEndpoints({ get, post }: ApiCalls) {
  const transactionPath = (id: string) => path`/v1/me/billing/payment-transactions/${id}`

  return {
    paymentOfferPreview: async (request: OfferPreviewRequest, context: PaymentRequestContext) => {
      const { requestType } = request
      // Rebuilt from known fields, so that extra properties on the request object don't reach the
      // server.
      const body = requestType === 'single_intent' ? { requestType, intent: request.intent } : { requestType }
      const headers = paymentContextHeaders(context)
      return normalizeOfferPreview(await post('/v1/me/billing/offer-preview', body, { headers }))
    },
    // Reuse the key when trying the same purchase again. It is sent as given; unlike
    // createPaymentHandoff, this call doesn't check its form.
    paymentOfferCheckout: async (request: OfferCheckoutRequest, context: PaymentRequestContext) => {
      const headers = { 'Idempotency-Key': request.idempotencyKey, ...paymentContextHeaders(context) }
      return parseOfferCheckout(
        await post('/v1/me/billing/offer-checkout', checkoutBody(request), { headers }),
      )
    },
    // The answer is typed but not checked here, unlike the two checkouts, which run theirs through
    // parseOfferCheckout.
    getPaymentTransactionStatus: (paymentTransactionId: string, flow?: PaymentFlow) =>
      get<PaymentTransactionStatus>(transactionPath(paymentTransactionId), {
        headers: paymentFlowHeaders(flow),
      }),
    /** The user closed the provider's screen: the server may free the order at once. */
    reportPaymentExplicitCancel: (paymentTransactionId: string, flow?: PaymentFlow) =>
      post<unknown>(`${transactionPath(paymentTransactionId)}/explicit-cancel`, undefined, {
        headers: paymentFlowHeaders(flow),
      }),
    getPaymentRechargeConfig: () => get<{ balanceCapCredits?: string }>('/v1/me/billing/recharge-config'),

    // The key is split off from the flow fields and must be that of the payment attempt being
    // handed over, since the later hand-off checkout sends none.
    createPaymentHandoff: async (
      intent: PaymentIntent,
      { idempotencyKey, ...flow }: { idempotencyKey: string } & PaymentFlow,
    ) => {
      // Stops before any request is made. The function is async, so the caller gets a rejected
      // promise and not a synchronous throw.
      if (!isIdempotencyKey(idempotencyKey)) {
        throw new Error('createPaymentHandoff requires the originating payment-attempt Idempotency-Key')
      }
      const headers = { 'Idempotency-Key': idempotencyKey, ...paymentFlowHeaders(flow) }
      return post<PaymentHandoffRecord & { urlLink: string }>(
        '/v1/me/billing/payment-handoffs',
        { intent },
        { headers },
      )
    },
    getPaymentHandoffStatus: (handoffId: string, flow?: PaymentFlow) =>
      get<PaymentHandoffStatus>(path`/v1/me/billing/payment-handoffs/${handoffId}`, {
        headers: paymentFlowHeaders(flow),
      }),
    claimPaymentHandoff: (token: string, flow?: PaymentFlow) =>
      post<ClaimedPaymentHandoff>(
        '/v1/me/billing/payment-handoffs/claim',
        { token },
        { headers: paymentFlowHeaders(flow) },
      ),
    /** Has no key of its own: the hand-off carries the one it was created with. */
    paymentHandoffCheckout: async (
      handoffId: string,
      request: HandoffCheckoutRequest,
      context: PaymentRequestContext,
    ) => {
      const url = path`/v1/me/billing/payment-handoffs/${handoffId}/checkout`
      const headers = paymentContextHeaders(context)
      return parseOfferCheckout(await post(url, checkoutBody(request), { headers }))
    },
  }
}

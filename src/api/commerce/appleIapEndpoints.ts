/*
 * Posts purchase reports to the server, each under its own name below one billing path, with
 * headers made from the payment context. Attribution is a plain read that takes no such context.
 */
import type { PaymentRequestContext } from '@/shared/payments/PaymentContext.ts'
import type { ApiCalls } from '../apiCalls.ts'
import { paymentContextHeaders } from './paymentHeaders.ts'

/** What a shell for iOS tells the server about purchases in Apple's store. */
export function appleIapEndpoints({ get, post }: ApiCalls) {
  // Called with a name, it gives back the endpoint itself; the headers are worked out at each
  // call, from that call's context.
  const report =
    <Answer>(name: string) =>
    (body: object, context: PaymentRequestContext) =>
      post<Answer>(`/v1/me/billing/apple-iap/${name}`, body, { headers: paymentContextHeaders(context) })

  return {
    bindAppleIapProductObservation: report<void>('product-observations'),
    reportAppleIapPurchaseOutcome: report<{ status: string; transactionId?: string }>('purchase-outcomes'),
    ingestAppleIapDeviceTransaction: report<unknown>('device-transactions'),
    restoreAppleIapSignedTransactions: report<unknown>('restore-transactions'),
    consentAppleIapConsumptionRequest: report<unknown>('consumption-requests/consent'),
    getIapAttribution: () => get<unknown>('/v1/me/billing/iap/attribution'),
  }
}

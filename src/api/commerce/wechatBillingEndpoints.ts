/*
 * Builds the older WeChat payment calls, which post straight to a checkout or quote without an
 * offer preview. Their answers are returned as unknown, so callers must check them. Both checkouts
 * share one path and differ by product type, and both add the payer's fields through payerFields.
 */
import type { MinorAmount } from '@/shared/payments/MinorAmount.ts'
import type { PaymentRequestContext } from '@/shared/payments/PaymentContext.ts'
import type { ApiCalls } from '../apiCalls.ts'
import { given } from '../requestParts.ts'
import { paymentContextHeaders } from './paymentHeaders.ts'

/**
 * All optional, since what identifies the payer depends on where the payment starts.
 */
interface WechatPayer {
  wxLoginCode?: string
  openid?: string
  payerClientIp?: string
}

/** Payments tied to one provider, from before offers had previews. The server still takes them. */
export function wechatBillingEndpoints({ post }: ApiCalls) {
  // Names the three fields again because the rest parameter of a caller can hold other properties
  // at runtime. Those stop here and don't reach the body.
  const payerFields = ({ wxLoginCode, openid, payerClientIp }: WechatPayer) =>
    given({ wxLoginCode, openid, payerClientIp })

  return {
    // What isn't named here is gathered in payer and filtered by payerFields.
    createWechatCheckout: ({
      productType,
      autoRenew,
      target,
      targetProductType,
      scene,
      ...payer
    }: WechatPayer & {
      productType: string
      autoRenew?: boolean
      target?: string
      targetProductType?: string
      scene: string
    }) =>
      post<unknown>('/v1/me/billing/wechat/checkout', {
        productType,
        autoRenew,
        ...given({ target, targetProductType }),
        scene,
        ...payerFields(payer),
      }),
    rechargeQuote: ({ cnyFen }: { cnyFen: number }) =>
      post<unknown>('/v1/me/billing/wechat/recharge-quote', { cnyFen }),
    // Posts to the same path as createWechatCheckout, with the product type fixed, so a caller
    // can't turn a recharge into another purchase.
    rechargeCheckout: ({ cnyFen, scene, ...payer }: WechatPayer & { cnyFen: number; scene: string }) =>
      post<unknown>('/v1/me/billing/wechat/checkout', {
        productType: 'recharge',
        cnyFen,
        scene,
        ...payerFields(payer),
      }),
    createAutoRenewSignIntent: ({ appId, wxLoginCode }: { appId: string; wxLoginCode: string }) =>
      post<unknown>('/v1/me/billing/wechat/auto-renew/sign-intent', { appId, wxLoginCode }),
    // Takes an amount with its currency, and is the one call here that sends the payment context
    // headers. Its path isn't under the WeChat one.
    paymentRechargeQuote: ({ amountMinor, currency }: MinorAmount, context: PaymentRequestContext) =>
      post<unknown>(
        '/v1/me/billing/recharge-quote',
        { amountMinor, currency },
        { headers: paymentContextHeaders(context) },
      ),
  }
}

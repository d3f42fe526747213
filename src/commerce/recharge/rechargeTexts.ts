/*
 * Holds the wording of the recharge flow: refusals, prices and the label of the buy button. Errors
 * are looked up by the code in the response body first, and only then by their message. The tiles
 * and the button take their price from the same function, so they show the same amount.
 */
import type { CreditPackOffer } from '@/api/commerce/parseCreditPackOffers.ts'
import { plainWords } from '@/api/failures/failureWords.ts'
import { httpErrorBodyCode, httpErrorMessage } from '@/api/failures/httpErrorBody.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { campaignCents } from '../campaignPrice.ts'
import { shortPriceText } from '../priceTexts.ts'

export const PACK_UNAVAILABLE_TEXT = '该积分包当前不可用，请选择其他积分包或稍后重试'
export const PRICE_FAILED_TEXT = '暂时无法获取支付报价，请稍后重试'
export const PAYMENT_IDENTITY_EXPIRED_TEXT = '支付身份已失效，请重新进入支付'

const LIMIT_TEXT = '购买金额超出当前限额'
const BALANCE_CAP_REACHED_TEXT = '积分余额充足,暂无需购买'
/**
 * Two codes share each text, so the user reads the same words whichever of them the server sends.
 */
const REFUSAL_TEXTS = new Map([
  ['RECHARGE_SINGLE_LIMIT', LIMIT_TEXT],
  ['BILLING_RECHARGE_AMOUNT_EXCEEDED', LIMIT_TEXT],
  ['RECHARGE_BALANCE_CAP', BALANCE_CAP_REACHED_TEXT],
  ['BILLING_RECHARGE_BALANCE_CAP_REACHED', BALANCE_CAP_REACHED_TEXT],
])

/** Why the server refuses; `fallback` where it gives no reason that a user understands. */
export function rechargeErrorText(error: unknown, fallback: string): string {
  const text = REFUSAL_TEXTS.get(httpErrorBodyCode(error) ?? '')
  // A known code wins over the server's message. Errors that aren't an HttpError pass no message
  // on, so their internal wording isn't handed to `plainWords`.
  return text ?? plainWords(error instanceof HttpError ? httpErrorMessage(error) : undefined, fallback)
}

export const isPaymentIdentityExpired = (error: unknown) =>
  httpErrorBodyCode(error) === 'BILLING_PAYMENT_IDENTITY_EXPIRED'

export function creditPackPriceText(pack: CreditPackOffer): string {
  const campaign = campaignCents(pack)
  // Tests for null and not for falsiness, so a campaign price of 0 cents would still count as a
  // campaign.
  return campaign === null ? pack.priceText : shortPriceText(campaign, pack.currency)
}

export function rechargeButtonLabel(pack: CreditPackOffer | undefined, isOverCap: boolean): string {
  // Comes first, so no price is shown while the cap forbids buying, even with a pack selected.
  if (isOverCap) return '暂不能购买'
  return pack ? `去支付 ${creditPackPriceText(pack)}` : '去支付'
}

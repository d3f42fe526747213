import { paymentAmountText } from '@/shared/payments/PaymentPresentation.ts'
import { type CardSale, chosenMethod } from './CardSale.ts'

export const CARD_PURCHASE_TOASTS = {
  readFailed: '商品信息读取失败，请稍后重试',
  notForSale: '暂时买不到这类报告卡，请稍后重试',
  delisted: '该报告卡已下架或变更，请刷新后重试',
  paymentFailed: '支付未完成，可重新支付',
  manual: '支付已受理，结果确认后会自动发放',
} as const

export const arrivedToast = (title: string) => `${title.trim()}已到账`

/** Nothing where the price is still what the user has agreed to. */
export function priceChangeNotice(agreed: CardSale, sale: CardSale): string | undefined {
  const amountOf = (one: CardSale) => paymentAmountText(chosenMethod(one).selectedPresentation)
  const amount = amountOf(sale)
  return amount === amountOf(agreed)
    ? undefined
    : `商品或价格已更新为 ${sale.offer.title.trim()} ${amount}，请确认后再支付`
}

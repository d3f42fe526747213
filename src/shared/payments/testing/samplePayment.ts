/*
 * Sample data for a WeChat payment, with two transaction ids that differ in their last digit.
 */
import type { PaymentPresentation } from '../PaymentPresentation.ts'

export const presentation: PaymentPresentation = {
  currencySymbol: '¥',
  amountText: '19.90',
  channelText: '微信支付',
  channelGlyph: '微',
  channelTone: 'wechat',
  waitingText: '正在拉起微信支付…',
}

export const TX = '01J00000000000000000000001'
export const OTHER_TX = '01J00000000000000000000002'

/*
 * Holds the wording of the cashier in one place: texts for the sheet, short messages for use
 * without it, a sentence for a changed price, and the title for each stage. Components read the
 * constants directly, while the two functions build what depends on a price or a stage.
 */
import { type PaymentPresentation, paymentAmountText } from '@/shared/payments/PaymentPresentation.ts'
import type { CashierStage } from './cashierStage.ts'

/**
 * Some of these become button labels, which also end up in test ids, so rewording one such as 完成
 * breaks the tests that look for it.
 */
export const CASHIER_TEXTS = {
  methodTitle: '确认支付',
  waitingTitle: '微信支付',
  confirmingTitle: '确认结果',
  resultTitle: '支付结果',
  payNow: '立即支付',
  pricing: '正在获取报价…',
  channelLabel: '支付方式',
  waitingHint: '请在微信完成付款',
  confirmingText: '支付确认中',
  confirmingHint: '正在核对付款结果\n请不要重复付款',
  // For a locked report whose purchase is still open.
  confirmingStaleText: '确认时间比平时长',
  confirmingStaleHint: '若已扣款，权益到账后会自动更新，可稍后回来查看。',
  confirmingStaleDismiss: '知道了，稍后再看',
  successTitle: '支付成功',
  successDone: '完成',
  failTitle: '支付未完成',
  failLine: '未扣款，可重新支付',
  failRetry: '重新支付',
  failDismiss: '稍后再说',
  cancelledTitle: '支付未完成',
  cancelledLine: '你取消了这次付款',
  cancelledHint: '若你其实已经付过款，请不要再付一次。结果确认后权益会自动发放。',
  cancelledRetry: '继续支付',
  cancelledDismiss: '稍后再说',
  manualTitle: '支付已受理',
  manualLine: '结果确认中',
  manualHint: '若你已完成付款，请不要再付一次。结果确认后权益会自动发放，稍后回到这里即可看到。',
  manualAck: '我知道了',
  payFinePrefix: '支付即视为同意',
} as const

/** For a payment that no sheet shows any more. */
export const CASHIER_TOASTS = {
  success: CASHIER_TEXTS.successTitle,
  fail: '支付未完成，可重新支付',
  accepted: '支付已受理，结果确认后会自动发放',
} as const

/**
 * For 合盘卡 at ¥19.90 it reads "商品或价格已更新为 合盘卡 ¥19.90，请确认后再支付".
 */
export const priceChangeText = (name: string, price: PaymentPresentation) =>
  `商品或价格已更新为 ${name} ${paymentAmountText(price)}，请确认后再支付`

export function cashierStageTitle(stage: CashierStage): string {
  switch (stage) {
    case 'method':
      return CASHIER_TEXTS.methodTitle
    case 'waiting':
      return CASHIER_TEXTS.waitingTitle
    case 'confirming':
      return CASHIER_TEXTS.confirmingTitle
    // Success, fail, cancelled and manual share this title; what sets them apart is told in the
    // content below it.
    default:
      return CASHIER_TEXTS.resultTitle
  }
}

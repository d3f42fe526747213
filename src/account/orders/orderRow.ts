import type { BillingRecord } from '@/api/membershipEndpoints.ts'
import { formatMinorUnits } from '@/shared/money.ts'

const TYPE_LABELS = new Map([
  ['payment', '支付'],
  ['refund', '退款'],
])

const KIND_LABELS = new Map([
  ['subscription_basic', '会员订阅'],
  ['subscription_plus', '会员订阅'],
  ['subscription_pro', '会员订阅'],
  ['subscription_upgrade', '会员升档'],
  ['tip', '打赏'],
  ['report_card_purchase', '报告卡购买'],
  ['credit_pack_purchase', '积分购买'],
])

const STATUS_LABELS = new Map([
  ['pending', '处理中'],
  ['succeeded', '成功'],
  ['failed', '失败'],
  ['closed', '已关闭'],
])

/** What a card of the order list says. A word that is new to this client stays as the server sent it. */
export function orderRow({ type, kind, status, amountCents, currency, ...record }: BillingRecord) {
  const date = record.settledAt ?? record.createdAt
  return {
    typeLabel: TYPE_LABELS.get(type) ?? type,
    kindLabel: KIND_LABELS.get(kind) ?? kind,
    statusLabel: STATUS_LABELS.get(status) ?? status,
    amountText: formatAmountCents(String(amountCents ?? ''), currency),
    dateText: /^\d{4}-\d{2}-\d{2}/.exec(date)?.[0] ?? date,
    orderNo: record.orderNo,
  }
}

/** An amount in minor units, as the digits that the server sends. Anything else stays as it is. */
export function formatAmountCents(digits: string, currency?: string | null): string {
  const text = digits.trim()
  const [, sign = '', cents = ''] = /^(-?)(.*)$/s.exec(text) ?? []
  const amount = formatMinorUnits(cents)
  if (amount === null) return text
  return (currency ?? 'CNY') === 'CNY' ? `¥${sign}${amount}` : `${sign}${amount} ${currency}`
}

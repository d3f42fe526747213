/*
 * Holds the wording and colours for a gift's status, and the rule that names a gift by its cards.
 * The detail view and the status card read from here, so a change of text or grouping reaches
 * both.
 */
import type { GiftItem, GiftStatus } from '@/api/commerce/parseReportCardGift.ts'
import { GIFT_CARD_FACE } from '@/ui/reportCard/reportCardLook.ts'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'

/**
 * Typed by status, so a new status without a text fails to compile.
 */
export const GIFT_STATUS_TEXTS: Readonly<Record<GiftStatus, string>> = {
  pending_share: '未送出 · 可重发',
  pending_claim: '待领取',
  claimed_unsettled: '已领取 · 对方尚未激活',
  settled: '已领取',
  returned: '已退回',
  reclaimed: '已退回 · 对方未激活',
  source_refunded: '已退款 · 该卡已失效',
}

const GIFT_STATUS_COLORS = { pending: '#e0a35c', claimed: '#7fae7a', returned: '#a49f9a' } as const

export function giftStatusColor(status: GiftStatus): string {
  if (status === 'pending_claim') return GIFT_STATUS_COLORS.pending
  const isClaimed = status === 'claimed_unsettled' || status === 'settled'
  // Whatever is neither waiting nor claimed shares the grey, unsent and refunded gifts included.
  return isClaimed ? GIFT_STATUS_COLORS.claimed : GIFT_STATUS_COLORS.returned
}

export const isReturnedToGiver = (status: GiftStatus) => status === 'returned' || status === 'reclaimed'

export const RETURNED_LATE_TEXT = '超 24 时未领自动退回'
export const NEVER_ACTIVATED_TEXT = '30 天未登录激活自动退回'

export function giftTitle(items: readonly GiftItem[], totalQuantity: number): string {
  const [first] = items
  if (!first) return GIFT_CARD_FACE.name
  if (items.length === 1 && totalQuantity <= 1) return REPORT_CARD_NAMES[first.reportType]
  // Four kinds with five cards read "4 种 · 共 5 张"; up to three kinds are named one by one.
  if (items.length > 3) return `${items.length} 种 · 共 ${totalQuantity} 张`
  return items.map(({ reportType, quantity }) => `${REPORT_CARD_NAMES[reportType]} ×${quantity}`).join(' · ')
}

/*
 * Turns a gift and a point in time into the texts of the giver's receipt. Each part of the receipt
 * is chosen from the gift's status by its own function, and the main function merges them into one
 * flat object. The switches have no default, so a new status needs a case in both.
 */
import type { ReportCardGift } from '@/api/commerce/parseReportCardGift.ts'
import { clock } from '@/shared/clock.ts'
import { pad2 } from '@/shared/values.ts'
import { unlockTimeText } from '../reportCards/usageRows.ts'
import {
  GIFT_STATUS_TEXTS,
  isReturnedToGiver,
  NEVER_ACTIVATED_TEXT,
  RETURNED_LATE_TEXT,
} from './giftStatus.ts'

/** How the receipt knows that it was opened from the list of gifts. */
export const GIFT_FROM_SENT = 'sent'

/** What the giver's receipt says of a gift, at the time when it was loaded. */
export function giftDetailView(gift: ReportCardGift, nowMs = clock.now()) {
  const { status, totalQuantity } = gift
  // The offer to give again is hidden while the gift is still unsent or unclaimed, and when its
  // purchase was refunded; claimed and returned gifts have it.
  return {
    statusLabel: giftDetailStatusLabel(gift),
    ...giftTimeAndNote(gift, nowMs),
    summaryText: `共 ${totalQuantity} 张 · ${giftSummary(gift)}`,
    againVisible: !['pending_share', 'pending_claim', 'source_refunded'].includes(status),
  }
}

export function giftDetailStatusLabel({ status, claimerDisplayName }: ReportCardGift): string {
  // Both ways of coming back get the short "returned" label, since the time text beside it already
  // tells the reason.
  if (isReturnedToGiver(status)) return GIFT_STATUS_TEXTS.returned
  // The name is used just for a settled gift that has one; otherwise the status's standard text
  // stands.
  return status === 'settled' && claimerDisplayName
    ? `已被「${claimerDisplayName}」领取`
    : GIFT_STATUS_TEXTS[status]
}

function giftTimeAndNote({ status, expiresAt, claimedAt }: ReportCardGift, nowMs: number) {
  switch (status) {
    case 'pending_share':
      return { timeText: '', noteText: '返回送卡页重新选卡再送一次' }
    case 'pending_claim':
      return {
        timeText: giftClaimCountdown(expiresAt, nowMs),
        noteText: '24 时内未领取，自动退回此账户',
      }
    case 'claimed_unsettled':
    case 'settled':
      // Without a claim time the text is empty, which the status card takes as nothing to show.
      return {
        timeText: claimedAt ? `${unlockTimeText(claimedAt, nowMs)} 领取` : '',
        noteText: '卡已入对方账户，本页留作赠出凭证',
      }
    case 'returned':
      return { timeText: RETURNED_LATE_TEXT, noteText: '超 24 时未领取，卡已退回，可再送一次' }
    case 'reclaimed':
      return {
        timeText: NEVER_ACTIVATED_TEXT,
        noteText: '对方拆开后 30 天未登录激活，卡已退回，可再送一次',
      }
    case 'source_refunded':
      return { timeText: '原购买已退款', noteText: '这张卡对应的购买已退款，卡已失效，无法再送' }
  }
}

function giftSummary({ status }: ReportCardGift): string {
  switch (status) {
    case 'pending_share':
      return GIFT_STATUS_TEXTS.pending_share
    case 'pending_claim':
      return '已赠送'
    case 'claimed_unsettled':
    case 'settled':
      return '已入对方账户'
    case 'returned':
    case 'reclaimed':
      return '已退回，可再送'
    case 'source_refunded':
      return '已退款，该卡已失效'
  }
}

/** How long the receiver still has. */
export function giftClaimCountdown(expiresAt: string | null, nowMs = clock.now()): string {
  if (!expiresAt) return ''
  const leftMs = Date.parse(expiresAt) - nowMs
  // Written as a negation so that an unreadable date, which makes the difference NaN, ends here
  // too and not in a countdown of NaN.
  if (!(leftMs > 0)) return '即将退回'
  // Rounded down to whole minutes: 5,430,000 ms left is 90.5 minutes, so 90, shown as 1 hour and
  // 30 minutes.
  const minutes = Math.floor(leftMs / 60_000)
  return `剩 ${Math.floor(minutes / 60)} 时 ${pad2(minutes % 60)} 分`
}

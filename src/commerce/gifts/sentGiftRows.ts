/*
 * Turns the gifts a user has sent into rows ready to draw, sorts those rows into tabs and counts
 * them. sentGiftRows works out every text and flag once; filterSentGifts and sentGiftCountText
 * then need only the rows and their status. The status stays as the server gave it, while
 * statusText merges some statuses into one wording.
 */
import type { GiftStatus, ReportCardGift } from '@/api/commerce/parseReportCardGift.ts'
import { clock } from '@/shared/clock.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { unlockTimeText } from '../reportCards/usageRows.ts'
import {
  GIFT_STATUS_TEXTS,
  giftStatusColor,
  giftTitle,
  NEVER_ACTIVATED_TEXT,
  RETURNED_LATE_TEXT,
} from './giftStatus.ts'

/** A gift as its giver sees it in the list. */
export interface SentGiftRow {
  giftId: string
  title: string
  firstLineText: string
  /**
   * Left out of the row altogether when there is nothing more to say.
   */
  secondLineText?: string
  iconReportType?: ReportType
  status: GiftStatus
  statusText: string
  statusColor: string
  /** The cards are worth nothing any more. */
  invalidated: boolean
  resendVisible: boolean
}

export const GIFT_SENT_TABS = [
  { key: 'all', label: '全部' },
  { key: 'claimed', label: '已领取' },
  { key: 'pending', label: '待领取' },
  { key: 'returned', label: '已退回' },
] as const
export type GiftSentTab = (typeof GIFT_SENT_TABS)[number]['key']

/**
 * A status that is in none of these lists, such as pending_share, shows up under 'all' alone. The
 * Record type makes a new tab without a list a type error.
 */
const GIFT_SENT_TAB_STATUSES: Readonly<Record<Exclude<GiftSentTab, 'all'>, readonly GiftStatus[]>> = {
  claimed: ['claimed_unsettled', 'settled'],
  pending: ['pending_claim'],
  returned: ['returned', 'reclaimed', 'source_refunded'],
}

/**
 * The default time is read once for each call, so all rows of one list are worded against the same
 * moment.
 */
export const sentGiftRows = (gifts: readonly ReportCardGift[], nowMs = clock.now()): SentGiftRow[] =>
  gifts.map(gift => {
    const { giftId, items, reportTypes, totalQuantity, status, createdAt } = gift
    const secondLineText = sentGiftSecondLine(gift, nowMs)
    return {
      giftId,
      title: giftTitle(items, totalQuantity),
      firstLineText: `共 ${totalQuantity} 张 · ${unlockTimeText(createdAt, nowMs)} 送出`,
      ...(secondLineText && { secondLineText }),
      iconReportType: items[0]?.reportType ?? reportTypes[0],
      status,
      statusText: sentGiftStatusText(status),
      statusColor: giftStatusColor(status),
      invalidated: status === 'source_refunded',
      resendVisible: status === 'pending_claim',
    }
  })

/** What else there is to say of it stands in the second line. */
function sentGiftStatusText(status: GiftStatus): string {
  // The two claimed statuses share a label, and so do returned and reclaimed; the second line
  // tells them apart.
  if (status === 'claimed_unsettled') return GIFT_STATUS_TEXTS.settled
  return status === 'reclaimed' ? GIFT_STATUS_TEXTS.returned : GIFT_STATUS_TEXTS[status]
}

function sentGiftSecondLine(
  { status, claimedAt, claimerDisplayName = '对方' }: ReportCardGift,
  nowMs: number,
): string | undefined {
  // Without claimedAt this is falsy and both claimed cases give no second line. With it, a settled
  // gift without a name reads like '6月10日 08:05 对方领取'.
  const claimed = claimedAt && unlockTimeText(claimedAt, nowMs)
  switch (status) {
    case 'claimed_unsettled':
      return claimed ? `${claimed} · 对方尚未激活` : undefined
    case 'settled':
      return claimed ? `${claimed} ${claimerDisplayName}领取` : undefined
    case 'returned':
      return RETURNED_LATE_TEXT
    case 'reclaimed':
      return NEVER_ACTIVATED_TEXT
    default:
      return undefined
  }
}

/**
 * 'all' has to be tested first, because the table has no entry for it.
 */
export const filterSentGifts = (rows: readonly SentGiftRow[], tab: GiftSentTab) =>
  rows.filter(({ status }) => tab === 'all' || GIFT_SENT_TAB_STATUSES[tab].includes(status))

/**
 * Counts just the rows it is given: for a filtered tab both numbers are about that tab, not about
 * the whole list.
 */
export const sentGiftCountText = (rows: readonly SentGiftRow[]) =>
  `共 ${rows.length} 份 · ${rows.filter(({ status }) => status === 'pending_claim').length} 份待领取`

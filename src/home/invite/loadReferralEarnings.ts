/*
 * Collects the referral earnings by following the server's cursor from page to page into one
 * object with plain numbers and dates. Loosely typed fields are converted on the way, so the view
 * needs no checks of its own.
 */
import { quietApiClient } from '@/api/apiClient.ts'
import type { ReferralEarnings as EarningsPage } from '@/api/inviteEndpoints.ts'
import { chinaDayText } from '@/shared/dateTexts.ts'
import { entriesOf, numberOf, textOf } from '@/shared/looseFields.ts'

interface EarningRow {
  /** 2026-05-03 */
  date: string
  credits: number
}

interface ReferralEarnings {
  totalCredits: number
  invitedCount: number
  items: EarningRow[]
}

const EARNINGS_PAGE_LIMIT = 50
/**
 * Bounds the loop if the cursor never runs out: at 50 rows a page, 2500 rows.
 */
const EARNINGS_MAX_PAGES = 50

/** Everything that invitations earned. Rejects only when not even its beginning can be had. */
export async function loadAllReferralEarnings(client = quietApiClient): Promise<ReferralEarnings> {
  const earnings: ReferralEarnings = { totalCredits: 0, invitedCount: 0, items: [] }
  let cursor: string | null = null
  for (let pageNumber = 1; pageNumber <= EARNINGS_MAX_PAGES; pageNumber++) {
    let page: EarningsPage
    try {
      page = await client.getReferralEarnings({ limit: EARNINGS_PAGE_LIMIT, cursor })
    } catch (error) {
      // Later failures keep the rows gathered so far, and the caller can't tell such a list from a
      // complete one.
      if (pageNumber === 1) throw error
      console.warn('[invite-earnings] 分页中断,返回已取部分明细', error)
      return earnings
    }
    // Replaced, not added up: each page reports the totals of the whole account.
    earnings.totalCredits = numberOf(page.totalCredits) ?? 0
    earnings.invitedCount = numberOf(page.successfulInviteCount) ?? 0
    earnings.items.push(...entriesOf(page.items).map(earningRow))
    cursor = page.nextCursor
    if (!cursor) return earnings
  }
  console.warn(`[invite-earnings] 达 ${EARNINGS_MAX_PAGES} 页上限,明细尾部截断(汇总准确)`)
  return earnings
}

/**
 * Falls back to the raw text's first ten characters when no Chinese calendar day comes out, and to
 * 0 for unreadable credits.
 */
const earningRow = ({ createdAt, credits }: EarningsPage['items'][number]): EarningRow => ({
  date: chinaDayText(createdAt) || textOf(createdAt).slice(0, 10),
  credits: numberOf(credits) ?? 0,
})

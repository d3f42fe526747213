/*
 * Sums up the report cards granted for the current period and lists them by type, in the order of
 * ALLOWANCE_REPORT_TYPES.
 */
import { ALLOWANCE_REPORT_TYPES } from '@/api/commerce/parseReportAllowance.ts'
import type { ReportCardBalance } from '@/api/commerce/parseReportCardBalance.ts'
import { REPORT_NOUNS } from '@/shared/reports/reportTypes.ts'

/** The report cards that came with the membership's current period; null for everyone else. */
export function reportCardAllowance(card: ReportCardBalance, isMember: boolean) {
  const period = isMember && card.kind === 'ready' ? card.balance.currentPeriod : null
  if (!period) return null

  const counts = ALLOWANCE_REPORT_TYPES.map(type => {
    // A type missing from the items counts as 0 of 0: it keeps a muted row and adds nothing to the
    // sums. Four types with 1 of 2 left and one missing read "剩 4 / 共 8 张".
    const { granted = 0, remaining = 0 } = period.items.find(item => item.reportCardType === type) ?? {}
    return { label: REPORT_NOUNS[type], granted, remaining }
  })
  const sumOf = (key: 'granted' | 'remaining') => counts.reduce((sum, count) => sum + count[key], 0)
  return {
    title: '本期赠送报告卡',
    summaryText: `剩 ${sumOf('remaining')} / 共 ${sumOf('granted')} 张`,
    rows: counts.map(({ label, granted, remaining }) => ({
      label,
      valueText: granted === 0 ? '不含' : `剩 ${remaining} / ${granted}`,
      muted: granted === 0,
    })),
  }
}

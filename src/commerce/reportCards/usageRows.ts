/*
 * Turns the card usages that the server lists into rows ready to be drawn, and narrows those down
 * to one tab. Report names are looked up by type, and times are worded relative to the current
 * moment, which a caller may pass in.
 */
import type { ReportCardUsage } from '@/api/commerce/parseReportCardUsages.ts'
import { clock } from '@/shared/clock.ts'
import { dayTimeLabel, parseTime } from '@/shared/dateTexts.ts'
import { REPORT_NOUNS, REPORT_TYPES, type ReportType, reportTable } from '@/shared/reports/reportTypes.ts'

export type UsageTab = 'all' | ReportType

export const USAGE_TABS: readonly { key: UsageTab; label: string }[] = [
  { key: 'all', label: '全部' },
  ...REPORT_TYPES.map(type => ({ key: type, label: REPORT_NOUNS[type] })),
]

/**
 * The entry after the spread replaces the title from the table, so it has to stay last.
 */
const USAGE_REPORT_NAMES: Readonly<Record<ReportType, string>> = {
  ...reportTable(({ title }, type) => [type, title]),
  guanxiang: '栖岩观相报告',
}

/** A report that was unlocked with a card. */
export interface UsageRow {
  artifactId: string
  skillName: string
  reportType: ReportType
  reportName: string
  unlockedText: string
}

export function unlockTimeText(unlockedAt: string, nowMs = clock.now()): string {
  const time = parseTime(unlockedAt)
  // A time that can't be parsed leaves the text empty, and the row is still listed.
  return time ? dayTimeLabel(time, new Date(nowMs)) : ''
}

export const usageRows = (items: readonly ReportCardUsage[], nowMs?: number): UsageRow[] =>
  items.map(({ artifactId, skillName, reportType, unlockedAt }) => ({
    artifactId,
    skillName,
    reportType,
    reportName: USAGE_REPORT_NAMES[reportType],
    unlockedText: unlockTimeText(unlockedAt, nowMs),
  }))

export const filterUsageRows = (rows: readonly UsageRow[], tab: UsageTab) =>
  rows.filter(({ reportType }) => tab === 'all' || reportType === tab)

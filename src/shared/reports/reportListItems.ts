import { formatChatTime } from '../chat/formatChatTime.ts'
import { parseTime } from '../dateTexts.ts'
import type { ReportListItem } from './parseReportPage.ts'
import { findReportType, REPORT_NAMES, type ReportType } from './reportTypes.ts'

/** Null for a skill whose reports have no page. */
export function reportPagePathFor(skillId: string): string | null {
  const type = findReportType('skillId', skillId)
  return type ? REPORT_NAMES[type].pagePath : null
}

/** One row of a list of reports. */
export interface ReportListRow extends Omit<ReportListItem, 'status'> {
  reportType: ReportType
  /** Empty where nobody knows. */
  dateText: string
  /** Written from birth data that has changed since. */
  isDiscarded: boolean
}

/** The newest first, each report once. */
export function buildReportListItems(entries: readonly ReportListItem[], nowMs?: number): ReportListRow[] {
  const seen = new Set<string>()
  return entries
    .map(entry => ({ entry, timeMs: parseTime(entry.generatedAt)?.getTime() ?? 0 }))
    .sort((a, b) => b.timeMs - a.timeMs)
    .flatMap(({ entry: { status, ...entry }, timeMs }) => {
      const reportType = findReportType('skillId', entry.skillName)
      if (!reportType || seen.has(entry.artifactId)) return []
      seen.add(entry.artifactId)
      return {
        ...entry,
        reportType,
        title: entry.title || REPORT_NAMES[reportType].title,
        dateText: timeMs ? formatChatTime(timeMs, nowMs) : '',
        isDiscarded: status === 'superseded',
      }
    })
}

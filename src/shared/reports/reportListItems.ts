import { formatChatTime } from '../chat/formatChatTime.ts'
import { parseTime } from '../dateTexts.ts'
import { findReportType, REPORT_NAMES, type ReportType } from './reportTypes.ts'

/** Null for a skill whose reports have no page. */
export function reportPagePathFor(skillId: string): string | null {
  const type = findReportType('skillId', skillId)
  return type ? REPORT_NAMES[type].pagePath : null
}

export interface ReportHistoryEntry {
  artifactId: string
  title: string
  skillName: string
  generatedAt: string
  status: string
  locked?: boolean
  subjectName?: string
}

/** One row of a list of reports. */
export interface ReportListRow {
  artifactId: string
  title: string
  /** Empty where nobody knows. */
  dateText: string
  /** Written from birth data that has changed since. */
  isDiscarded: boolean
  skillName: string
  reportType: ReportType
  locked: boolean
  subjectName?: string
  generatedAt: string
}

/** The newest first, each report once. */
export function buildReportListItems(
  entries: readonly ReportHistoryEntry[],
  nowMs?: number,
): ReportListRow[] {
  const seen = new Set<string>()
  return entries
    .map(entry => ({ entry, timeMs: parseTime(entry.generatedAt)?.getTime() ?? 0 }))
    .sort((a, b) => b.timeMs - a.timeMs)
    .flatMap(({ entry, timeMs }) => {
      const { artifactId, title, skillName, status, locked, subjectName, generatedAt } = entry
      const reportType = findReportType('skillId', skillName)
      if (!reportType || seen.has(artifactId)) return []
      seen.add(artifactId)
      return {
        artifactId,
        title,
        dateText: timeMs ? formatChatTime(timeMs, nowMs) : '',
        isDiscarded: status === 'superseded',
        skillName,
        reportType,
        locked: locked === true,
        subjectName,
        generatedAt,
      }
    })
}

import { formatChatTime } from '../chat/formatChatTime.ts'
import {
  CEMING_PAGE_PATH,
  GUANXIANG_PAGE_PATH,
  GUASHU_PAGE_PATH,
  HEPAN_PAGE_PATH,
  MINGSHU_PAGE_PATH,
  ZESHI_PAGE_PATH,
} from '../pagePaths.ts'
import type { ReportType } from './reportTypes.ts'

const REPORT_PAGES: ReadonlyMap<string, { path: string; reportType: ReportType }> = new Map([
  ['skill.bazi', { path: MINGSHU_PAGE_PATH, reportType: 'bazi' }],
  ['skill.liuyao', { path: GUASHU_PAGE_PATH, reportType: 'liuyao' }],
  ['skill.ceming', { path: CEMING_PAGE_PATH, reportType: 'ceming' }],
  ['skill.hepan', { path: HEPAN_PAGE_PATH, reportType: 'hepan' }],
  ['skill.zeshi', { path: ZESHI_PAGE_PATH, reportType: 'zeshi' }],
  ['skill.guanxiang', { path: GUANXIANG_PAGE_PATH, reportType: 'guanxiang' }],
])

/** Null for a skill whose reports have no page. */
export const reportPagePathFor = (skillId: string): string | null => REPORT_PAGES.get(skillId)?.path ?? null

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
    .map(entry => ({ entry, timeMs: Date.parse(entry.generatedAt) }))
    .sort((a, b) => b.timeMs - a.timeMs)
    .flatMap(({ entry, timeMs }) => {
      const { artifactId, title, skillName, status, locked, subjectName, generatedAt } = entry
      const page = REPORT_PAGES.get(skillName)
      if (!page || seen.has(artifactId)) return []
      seen.add(artifactId)
      return {
        artifactId,
        title,
        dateText: formatChatTime(timeMs, nowMs),
        isDiscarded: status === 'superseded',
        skillName,
        reportType: page.reportType,
        locked: locked === true,
        subjectName,
        generatedAt,
      }
    })
}

/*
 * Reads one page of the reports unlocked with cards. It doesn't throw on a bad body, and keeps the
 * entries that parseUsage accepts.
 */
import { isText } from '@/shared/isText.ts'
import { isReportType, type ReportType } from '@/shared/reports/reportTypes.ts'
import { isIsoTime, isPlainObject } from '@/shared/values.ts'

/** A report that was unlocked with a card. */
export interface ReportCardUsage {
  artifactId: string
  reportType: ReportType
  skillName: string
  unlockedAt: string
}

export interface ReportCardUsageList {
  items: ReportCardUsage[]
  /** Null on the last page. */
  nextCursor: string | null
}

/** Drops broken entries. */
export function parseReportCardUsages(body: unknown): ReportCardUsageList {
  // A body without a list looks the same to the caller as an empty last page.
  if (!isPlainObject(body) || !Array.isArray(body.items)) return { items: [], nextCursor: null }
  // parseUsage gives null for a broken entry, which becomes an empty array that flatMap removes. A
  // page can thus be shorter than the server sent it; use nextCursor to find the end, not the
  // length.
  return {
    items: body.items.flatMap(item => parseUsage(item) ?? []),
    nextCursor: isText(body.nextCursor) ? body.nextCursor : null,
  }
}

function parseUsage(value: unknown): ReportCardUsage | null {
  if (!isPlainObject(value)) return null
  const { artifactId, reportType, skillName, unlockedAt } = value
  return isText(artifactId) && isReportType(reportType) && isText(skillName) && isIsoTime(unlockedAt)
    ? { artifactId, reportType, skillName, unlockedAt }
    : null
}

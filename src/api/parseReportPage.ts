import { numberOf, optionalText, recordsOf, textFields } from '@/shared/looseFields.ts'
import { findReportType, REPORT_NAMES } from '@/shared/reports/reportTypes.ts'
import { asPlainObject, type PlainObject } from '@/shared/values.ts'

export interface ReportListItem {
  artifactId: string
  title: string
  skillName: string
  /** Empty where the server doesn't know. */
  generatedAt: string
  /** "superseded" once the person's birth data has changed. */
  status: string
  locked: boolean
  subjectName?: string
}

export interface ReportPage {
  items: ReportListItem[]
  total: number
  lockedCount?: number
}

/** Without an id nobody could open the report. Whatever else is missing keeps none from the list. */
export function parseReportPage(body: unknown): ReportPage {
  const { items, total, lockedCount } = asPlainObject(body) ?? {}
  const reports = recordsOf(items)
    .map(parseReport)
    .filter(({ artifactId }) => artifactId !== '')
  return { items: reports, total: numberOf(total) ?? reports.length, lockedCount: numberOf(lockedCount) }
}

function parseReport(fields: PlainObject): ReportListItem {
  const texts = textFields(fields, ['artifactId', 'title', 'skillName', 'generatedAt', 'status'])
  const type = findReportType('skillId', texts.skillName)
  return {
    ...texts,
    title: texts.title || (type ? REPORT_NAMES[type].title : ''),
    locked: fields.locked === true,
    subjectName: optionalText(fields.subjectName),
  }
}

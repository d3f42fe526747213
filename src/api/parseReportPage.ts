import { numberOf, optionalText, recordsOf, textFields } from '@/shared/looseFields.ts'
import { findReportType, REPORT_NAMES } from '@/shared/reports/reportTypes.ts'
import { asPlainObject, type PlainObject } from '@/shared/values.ts'
import type { ReportListItem, ReportPage } from './reportEndpoints.ts'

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

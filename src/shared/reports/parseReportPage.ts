import { numberOf, optionalText, recordsOf, textFields } from '../looseFields.ts'
import { asPlainObject, type PlainObject } from '../values.ts'

export interface ReportListItem {
  artifactId: string
  /** Empty where the server left it out, like the other texts. */
  title: string
  skillName: string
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

const parseReport = (fields: PlainObject): ReportListItem => ({
  ...textFields(fields, ['artifactId', 'title', 'skillName', 'generatedAt', 'status']),
  locked: fields.locked === true,
  subjectName: optionalText(fields.subjectName),
})

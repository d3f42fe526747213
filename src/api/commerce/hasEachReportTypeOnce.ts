/*
 * Tells whether a list names every report type exactly once, in any order. Equal length rules out
 * extras, and the Set rules out repeats.
 */
import { REPORT_TYPES, type ReportType } from '@/shared/reports/reportTypes.ts'

export function hasEachReportTypeOnce(types: readonly ReportType[]): boolean {
  return types.length === REPORT_TYPES.length && new Set(types).size === REPORT_TYPES.length
}

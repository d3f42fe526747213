import { REPORT_TYPES } from '@/shared/reports/reportTypes.ts'
import { hasExactKeys, isCount } from '@/shared/values.ts'

/** The kinds of cards that a membership brings each month; none reads a face or palm. */
export const ALLOWANCE_REPORT_TYPES = REPORT_TYPES.filter(type => type !== 'guanxiang')
export type ReportAllowance = Record<(typeof ALLOWANCE_REPORT_TYPES)[number], number>

export function parseReportAllowance(value: unknown): ReportAllowance | undefined {
  if (!hasExactKeys(value, ALLOWANCE_REPORT_TYPES)) return undefined
  const counts = ALLOWANCE_REPORT_TYPES.map(type => [type, value[type]] as const)
  return counts.every(([, count]) => isCount(count))
    ? (Object.fromEntries(counts) as ReportAllowance)
    : undefined
}

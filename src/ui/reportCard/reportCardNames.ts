import { REPORT_NOUNS, REPORT_TYPES, type ReportType } from '@/shared/reports/reportTypes.ts'

/** The card that unlocks a report of this type. */
export const REPORT_CARD_NAMES = Object.fromEntries(
  REPORT_TYPES.map(type => [type, `${REPORT_NOUNS[type]}卡`]),
) as Readonly<Record<ReportType, string>>

import { reportTable } from '@/shared/reports/reportTypes.ts'

/** The card that unlocks a report of this type. */
export const REPORT_CARD_NAMES = reportTable(({ noun }, type) => [type, `${noun}卡`])

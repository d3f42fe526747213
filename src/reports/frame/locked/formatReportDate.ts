import { parseTime } from '@/shared/dateTexts.ts'

/** "2026.6.5", by the device's own calendar; nothing for a time that isn't one. */
export function formatReportDate(isoTime?: string): string {
  const date = parseTime(isoTime)
  return date ? [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('.') : ''
}

/** "2026.6.5", by the device's own calendar; nothing for a time that isn't one. */
export function formatReportDate(isoTime?: string): string {
  const date = new Date(isoTime ?? '')
  if (Number.isNaN(date.getTime())) return ''
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].join('.')
}

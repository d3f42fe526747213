interface CalendarDate {
  month: number
  day: number
  /** One of 日一二三四五六. */
  week: string
}

/** A text like "2024-02-29", whether or not there is such a day. */
export const isDateShaped = (value: unknown): value is string =>
  typeof value === 'string' && /^\d{4}-\d{2}-\d{2}$/.test(value)

/** Reads "2024-02-29"; null for anything else and for a day that doesn't exist. */
export function parseIsoDate(text: string): CalendarDate | null {
  if (!isDateShaped(text)) return null
  const date = new Date(`${text}T00:00:00Z`)
  // "2025-02-30" is taken for a day in March.
  if (Number.isNaN(date.getTime()) || date.toISOString().slice(0, 10) !== text) return null
  return {
    month: date.getUTCMonth() + 1,
    day: date.getUTCDate(),
    week: '日一二三四五六'.charAt(date.getUTCDay()),
  }
}

/** 3月5日; a date that doesn't exist stays as it was sent. */
export function dayLabel(date: string): string {
  const day = parseIsoDate(date)
  return day ? `${day.month}月${day.day}日` : date
}

/** 3/5; a date that doesn't exist stays as it was sent. */
export function shortDayLabel(date: string): string {
  const day = parseIsoDate(date)
  return day ? `${day.month}/${day.day}` : date
}

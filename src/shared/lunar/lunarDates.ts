/*
 * Converts dates both ways by counting days from the lunar new year. The table gives the new-year
 * day and the month lengths; lunarToSolar adds up the months before a date, and solarToLunar takes
 * them off again until the rest fits into one. Years outside the table give null.
 */
import { lunarMonthDays, lunarMonthsOfYear, lunarYearInfo } from './lunarTable.ts'

const DAY_MS = 86_400_000

/** A solar date; the month runs from 1 to 12. */
export interface CalendarDate {
  y: number
  m: number
  d: number
}

export interface LunarDate {
  year: number
  /** Negative for a leap month. */
  month: number
  day: number
}

/** Days are counted on UTC dates, so that the device's time zone never moves a converted date. */
export function utcDayNumber(year: number, month: number, day: number): number {
  return Math.floor(Date.UTC(year, month - 1, day) / DAY_MS)
}

export function dateOfUtcDayNumber(dayNumber: number): CalendarDate {
  const date = new Date(dayNumber * DAY_MS)
  return { y: date.getUTCFullYear(), m: date.getUTCMonth() + 1, d: date.getUTCDate() }
}

export function lunarNewYearDate(year: number): CalendarDate | null {
  const info = lunarYearInfo(year)
  if (!info) return null
  // Day 41 of the year is February 10, as 41 - 31 = 10.
  return info.lnyDoy <= 31 ? { y: year, m: 1, d: info.lnyDoy } : { y: year, m: 2, d: info.lnyDoy - 31 }
}

export function lunarToSolar(year: number, month: number, day: number): CalendarDate | null {
  const months = lunarMonthsOfYear(year)
  const firstDay = newYearDayNumber(year)
  const length = lunarMonthDays(year, month)
  if (!months || firstDay === null || length === null) return null
  if (!Number.isInteger(day) || day < 1 || day > length) return null

  // The month is known to be in the list here, as its length wasn't null. A leap month counts its
  // namesake as before it: for -6 that is months 1 to 6.
  const monthsBefore = months.slice(0, months.indexOf(month))
  const daysBefore = monthsBefore.reduce((days, before) => days + (lunarMonthDays(year, before) ?? 0), 0)
  // Less one, because firstDay is itself day 1.
  return dateOfUtcDayNumber(firstDay + daysBefore + day - 1)
}

/** A day past the month's end counts on into the next month: check the date first. */
export function solarToLunar(year: number, month: number, day: number): LunarDate | null {
  if (![year, month, day].every(Number.isInteger)) return null
  if (month < 1 || month > 12 || day < 1 || day > 31) return null

  const dayNumber = utcDayNumber(year, month, day)
  const newYear = newYearDayNumber(year)
  // Days before the new year belong to the previous lunar year. This also covers early 2101, which
  // has no entry but still holds the end of lunar 2100.
  const lunarYear = newYear === null || dayNumber < newYear ? year - 1 : year
  const firstDay = newYearDayNumber(lunarYear)
  if (firstDay === null) return null

  let daysLeft = dayNumber - firstDay
  for (const lunarMonth of lunarMonthsOfYear(lunarYear) ?? []) {
    const length = lunarMonthDays(lunarYear, lunarMonth) ?? 0
    // daysLeft counts from 0, so a value equal to the length is the next month's first day.
    if (daysLeft < length) return { year: lunarYear, month: lunarMonth, day: daysLeft + 1 }
    daysLeft -= length
  }
  // Reached when the day lies past the last month, as 2101-01-29 does.
  return null
}

function newYearDayNumber(year: number): number | null {
  const date = lunarNewYearDate(year)
  return date && utcDayNumber(date.y, date.m, date.d)
}

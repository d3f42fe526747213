/*
 * Decides whether a birth date and time exist, moves dates between the solar and lunar calendars,
 * and tells whether somebody is under 14. Validity is the base: a conversion checks the date in
 * its own calendar before the lunar tables are asked, and the result again in the target calendar.
 * The age check converts to solar first, so birthdays are compared in one calendar.
 */
import { lunarToSolar, solarToLunar } from '../lunar/lunarDates.ts'
import { lunarMonthDays } from '../lunar/lunarTable.ts'
import type { Calendar } from '../Subject.ts'
import {
  BIRTH_HOUR_MAX,
  BIRTH_HOUR_MIN,
  BIRTH_MINUTE_MAX,
  BIRTH_MINUTE_MIN,
  BIRTH_MONTH_MAX,
  BIRTH_MONTH_MIN,
  BIRTH_YEAR_MAX,
  BIRTH_YEAR_MIN,
  type BirthValue,
  isIntegerInRange,
} from './BirthValue.ts'

type BirthDateParts = Pick<BirthValue, 'birthYear' | 'birthMonth' | 'birthDay'>

export const MINOR_BLOCKED_TEXT = '不支持未满 14 周岁的儿童使用，请由监护人使用'
export const MINOR_CONSENT_TEXT = '未满 14 周岁，需经监护人同意'

export const MINIMUM_AGE = 14

/** The date exists in that calendar. */
export function isValidBirthDate(date: BirthDateParts, calendar: Calendar): boolean {
  const { birthYear: year, birthMonth: month, birthDay: day } = date
  if (!isIntegerInRange(year, BIRTH_YEAR_MIN, BIRTH_YEAR_MAX)) return false
  const length = calendar === 'lunar' ? lunarMonthDays(year, month) : solarMonthDays(year, month)
  return length !== null && isIntegerInRange(day, 1, length)
}

export function solarMonthDays(year: number, month: number): number | null {
  if (!isIntegerInRange(month, BIRTH_MONTH_MIN, BIRTH_MONTH_MAX)) return null
  // Day 0 is the last day of the month before, and `month` counts from 1 where `Date.UTC` counts
  // from 0: April as 4 means day 0 of May, so 30.
  return new Date(Date.UTC(year, month, 0)).getUTCDate()
}

export function isValidBirthTime({ birthHour, birthMinute }: BirthValue): boolean {
  if (!isIntegerInRange(birthHour, BIRTH_HOUR_MIN, BIRTH_HOUR_MAX)) return false
  return birthMinute === null || isIntegerInRange(birthMinute, BIRTH_MINUTE_MIN, BIRTH_MINUTE_MAX)
}

/** Hour and minute are carried over; a date that can't be converted stays as it is, with `ok` false. */
export function convertBirthCalendar<T extends BirthDateParts>(
  value: T,
  from: Calendar,
  to: Calendar,
): { value: T; ok: boolean } {
  // Equal calendars skip the checks, so `ok` doesn't prove here that the date exists.
  if (from === to) return { value, ok: true }
  if (!isValidBirthDate(value, from)) return { value, ok: false }
  const date = to === 'lunar' ? toLunar(value) : toSolar(value)
  // A date can leave the year range on the way: the tenth of the twelfth lunar month of 2100 falls
  // into 2101.
  if (!date || !isValidBirthDate(date, to)) return { value, ok: false }
  return { value: { ...value, ...date }, ok: true }
}

function toLunar({ birthYear, birthMonth, birthDay }: BirthDateParts): BirthDateParts | null {
  const date = solarToLunar(birthYear, birthMonth, birthDay)
  return date && { birthYear: date.year, birthMonth: date.month, birthDay: date.day }
}

function toSolar({ birthYear, birthMonth, birthDay }: BirthDateParts): BirthDateParts | null {
  const date = lunarToSolar(birthYear, birthMonth, birthDay)
  return date && { birthYear: date.y, birthMonth: date.m, birthDay: date.d }
}

/** On the fourteenth birthday itself a person still counts as under 14. */
export function isUnder14(value: BirthDateParts, atMs: number, calendar: Calendar = 'solar'): boolean {
  const { birthYear, birthMonth, birthDay } = convertBirthCalendar(value, calendar, 'solar').value
  // An incomplete date counts as not under 14.
  if (![birthYear, birthMonth, birthDay].every(Number.isFinite)) return false
  const at = new Date(atMs)
  const month = at.getMonth() + 1
  // The day must be past, not just reached: born 15 June 2012, on 15 June 2026 the sum is 14 - 1 =
  // 13, a day later 14.
  const birthdayPassed = month > birthMonth || (month === birthMonth && at.getDate() > birthDay)
  return at.getFullYear() - birthYear - (birthdayPassed ? 0 : 1) < MINIMUM_AGE
}

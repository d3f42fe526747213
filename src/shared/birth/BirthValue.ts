import type { Calendar, Gender } from '../Subject.ts'

/** The five parts of a birth moment. The calendar is kept beside it. */
export interface BirthValue {
  /** NaN while unset, like month, day and hour. */
  birthYear: number
  /** Negative for a lunar leap month. */
  birthMonth: number
  birthDay: number
  birthHour: number
  /** Null while unset. */
  birthMinute: number | null
}

export const EMPTY_BIRTH_VALUE: Readonly<BirthValue> = {
  birthYear: Number.NaN,
  birthMonth: Number.NaN,
  birthDay: Number.NaN,
  birthHour: Number.NaN,
  birthMinute: null,
}

export const DEFAULT_BIRTH_CALENDAR: Calendar = 'solar'
export const DEFAULT_BIRTH_GENDER: Gender = 'male'

export const BIRTH_YEAR_MIN = 1900
export const BIRTH_YEAR_MAX = 2100
export const BIRTH_MONTH_MIN = 1
export const BIRTH_MONTH_MAX = 12
export const BIRTH_DAY_MIN = 1
export const BIRTH_DAY_MAX = 31
export const BIRTH_HOUR_MIN = 0
export const BIRTH_HOUR_MAX = 23
export const BIRTH_MINUTE_MIN = 0
export const BIRTH_MINUTE_MAX = 59

export const clampBirthYear = (x: number) => clampInteger(x, BIRTH_YEAR_MIN, BIRTH_YEAR_MAX)
export const clampBirthMonth = (x: number) => clampInteger(x, BIRTH_MONTH_MIN, BIRTH_MONTH_MAX)
export const clampBirthDay = (x: number) => clampInteger(x, BIRTH_DAY_MIN, BIRTH_DAY_MAX)
export const clampBirthHour = (x: number) => clampInteger(x, BIRTH_HOUR_MIN, BIRTH_HOUR_MAX)
export const clampBirthMinute = (x: number) => clampInteger(x, BIRTH_MINUTE_MIN, BIRTH_MINUTE_MAX)

function clampInteger(x: number, min: number, max: number): number {
  return Number.isFinite(x) ? Math.min(Math.max(Math.trunc(x), min), max) : min
}

export function isIntegerInRange(x: unknown, min: number, max: number): x is number {
  return typeof x === 'number' && Number.isInteger(x) && x >= min && x <= max
}

export function integerInRangeOr<T>(x: unknown, min: number, max: number, fallback: T): number | T {
  return isIntegerInRange(x, min, max) ? x : fallback
}

/** NaN for anything but a month; only the lunar calendar has negative (leap) months. */
export function parseBirthMonth(month: unknown, calendar: unknown): number {
  const lowest = calendar === 'lunar' ? -BIRTH_MONTH_MAX : BIRTH_MONTH_MIN
  return month === 0 ? Number.NaN : integerInRangeOr(month, lowest, BIRTH_MONTH_MAX, Number.NaN)
}

export function sameBirthValue(a: BirthValue, b: BirthValue): boolean {
  return (
    Object.is(a.birthYear, b.birthYear) &&
    Object.is(a.birthMonth, b.birthMonth) &&
    Object.is(a.birthDay, b.birthDay) &&
    Object.is(a.birthHour, b.birthHour) &&
    Object.is(a.birthMinute, b.birthMinute)
  )
}

/** The minute may stay open and is never reported. */
export function missingBirthParts({ birthYear, birthMonth, birthDay, birthHour }: BirthValue): string[] {
  const parts: [string, number][] = [
    ['出生年', birthYear],
    ['月', birthMonth],
    ['日', birthDay],
    ['时辰', birthHour],
  ]
  return parts.filter(([, value]) => !Number.isFinite(value)).map(([name]) => name)
}

/** Somebody can be on record without a birth. */
export const hasBirth = (person: Partial<BirthValue> | null) => Number.isFinite(person?.birthYear)

export function isBirthHourUnknown(hour: number, hourUnknown?: boolean): boolean {
  return hourUnknown === true || !Number.isFinite(hour)
}

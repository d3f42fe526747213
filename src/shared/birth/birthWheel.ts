/*
 * Turns a birth value into the rows of five wheel columns and back. Columns, indices and the way
 * back must be given the same options, since a not-set row and the lunar calendar both change
 * which row means what. Lunar columns depend on each other: the year decides the months, and year
 * and month decide the days. A pick therefore goes through the indices, and for a lunar date month
 * and day are then settled again by value.
 */
import { lunarMonthDays, lunarMonthsOfYear } from '../lunar/lunarTable.ts'
import type { Calendar } from '../Subject.ts'
import {
  BIRTH_DAY_MAX,
  BIRTH_DAY_MIN,
  BIRTH_HOUR_MAX,
  BIRTH_HOUR_MIN,
  BIRTH_MINUTE_MAX,
  BIRTH_MINUTE_MIN,
  BIRTH_MONTH_MAX,
  BIRTH_MONTH_MIN,
  BIRTH_YEAR_MAX,
  BIRTH_YEAR_MIN,
  type BirthValue,
  clampBirthDay,
  clampBirthHour,
  clampBirthMinute,
  clampBirthMonth,
  clampBirthYear,
} from './BirthValue.ts'
import {
  listWheelIndex,
  listWheelValue,
  numericWheelIndex,
  numericWheelValue,
  WHEEL_UNSET,
} from './wheelIndex.ts'

export const BIRTH_WHEEL_LABELS = ['年', '月', '日', '时', '分'] as const

/** A wheel without a year rests between 1999 and 2000, near most people's own. */
const YEAR_PLACEHOLDER_INDEX = 2000 - BIRTH_YEAR_MIN

/** Rows of the year, month, day, hour and minute columns. */
export type BirthWheelIndices = [number, number, number, number, number]
/**
 * The cells hold the numbers themselves, with a leap month as a negative one and `WHEEL_UNSET` for
 * the not-set row.
 */
export type BirthWheelColumns = [number[], number[], number[], number[], number[]]

interface BirthWheelOptions {
  /** Each column gets a row for "not set". */
  allowUnset?: boolean
  calendar?: Calendar
}

export function birthWheelColumns(
  { birthYear, birthMonth }: BirthValue,
  { allowUnset = false, calendar = 'solar' }: BirthWheelOptions = {},
): BirthWheelColumns {
  // Inserts the not-set row at `at` without touching the given list. For the years that is row
  // 100, so 1999 stays on row 99 and 2000 moves to row 101.
  const withUnset = (options: number[], at = 0) =>
    allowUnset ? [...options.slice(0, at), WHEEL_UNSET, ...options.slice(at)] : options
  return [
    withUnset(integerRange(BIRTH_YEAR_MIN, BIRTH_YEAR_MAX), YEAR_PLACEHOLDER_INDEX),
    withUnset(birthMonthOptions(calendar, birthYear)),
    withUnset(birthDayOptions(calendar, birthYear, birthMonth)),
    withUnset(integerRange(BIRTH_HOUR_MIN, BIRTH_HOUR_MAX)),
    withUnset(integerRange(BIRTH_MINUTE_MIN, BIRTH_MINUTE_MAX)),
  ]
}

export function birthWheelIndices(
  { birthYear, birthMonth, birthDay, birthHour, birthMinute }: BirthValue,
  { allowUnset = false, calendar = 'solar' }: BirthWheelOptions = {},
): BirthWheelIndices {
  const isLunar = calendar === 'lunar'
  // Solar rows follow from the number by arithmetic. Lunar months need a search in the list,
  // because a leap month pushes the later ones down: in 2025 the seventh is the eighth entry. An
  // open minute goes in as NaN, the mark for not set that the other parts use.
  return [
    numericWheelIndex(birthYear, BIRTH_YEAR_MIN, clampBirthYear, allowUnset, YEAR_PLACEHOLDER_INDEX),
    isLunar
      ? listWheelIndex(birthMonth, birthMonthOptions(calendar, birthYear), allowUnset)
      : numericWheelIndex(birthMonth, BIRTH_MONTH_MIN, clampBirthMonth, allowUnset),
    isLunar
      ? listWheelIndex(birthDay, birthDayOptions(calendar, birthYear, birthMonth), allowUnset)
      : numericWheelIndex(birthDay, BIRTH_DAY_MIN, clampBirthDay, allowUnset),
    numericWheelIndex(birthHour, BIRTH_HOUR_MIN, clampBirthHour, allowUnset),
    numericWheelIndex(birthMinute ?? Number.NaN, BIRTH_MINUTE_MIN, clampBirthMinute, allowUnset),
  ]
}

export function birthValueFromWheelIndices(
  [year, month, day, hour, minute]: BirthWheelIndices,
  { allowUnset = false, calendar = 'solar' }: BirthWheelOptions = {},
): BirthValue {
  const isLunar = calendar === 'lunar'
  // The order matters: the lunar month list needs the year, and the day list needs both.
  const birthYear = numericWheelValue(
    year,
    BIRTH_YEAR_MIN,
    clampBirthYear,
    allowUnset,
    YEAR_PLACEHOLDER_INDEX,
  )
  const birthMonth = isLunar
    ? listWheelValue(month, birthMonthOptions(calendar, birthYear), allowUnset)
    : numericWheelValue(month, BIRTH_MONTH_MIN, clampBirthMonth, allowUnset)
  const birthDay = isLunar
    ? listWheelValue(day, birthDayOptions(calendar, birthYear, birthMonth), allowUnset)
    : numericWheelValue(day, BIRTH_DAY_MIN, clampBirthDay, allowUnset)
  const birthMinute = numericWheelValue(minute, BIRTH_MINUTE_MIN, clampBirthMinute, allowUnset)
  // Only the minute uses null for not set, so its NaN is turned back here; `sameBirthValue` would
  // tell the two apart.
  return {
    birthYear,
    birthMonth,
    birthDay,
    birthHour: numericWheelValue(hour, BIRTH_HOUR_MIN, clampBirthHour, allowUnset),
    birthMinute: Number.isNaN(birthMinute) ? null : birthMinute,
  }
}

/**
 * The value after one column came to rest on a row. A solar day that the new month lacks stays, for the form
 * to refuse. Lunar month and day are carried over by value, since a leap month shifts the rows below it.
 */
export function applyWheelPick(
  value: BirthValue,
  column: number,
  index: number,
  { allowUnset = false, calendar = 'solar' }: BirthWheelOptions = {},
): BirthValue {
  const indices = birthWheelIndices(value, { allowUnset, calendar })
  indices[column] = index
  const picked = birthValueFromWheelIndices(indices, { allowUnset, calendar })
  // The solar lists have the same length in every month and year, so a pick can't shift the other
  // rows.
  if (calendar === 'solar') return picked

  const months = birthMonthOptions(calendar, picked.birthYear)
  // After a new year the old month row may mean another month, so the month is taken from the
  // value before the pick. A picked month was already read from the right list.
  const birthMonth = column === 1 ? picked.birthMonth : keepLunarMonth(value.birthMonth, months, allowUnset)
  // The days belong to the month just settled, which can differ from `picked.birthMonth`.
  const days = birthDayOptions(calendar, picked.birthYear, birthMonth)
  const birthDay =
    column === 2 ? listWheelValue(index, days, allowUnset) : keepBirthDay(value.birthDay, days, allowUnset)
  // Year, hour and minute come from the rows; just month and day are replaced.
  return { ...picked, birthMonth, birthDay }
}

export function birthMonthOptions(calendar: Calendar, year: number): number[] {
  const lunarMonths = calendar === 'lunar' ? lunarMonthsOfYear(year) : null
  // Without a lunar list for the year, the plain months 1 to 12 are offered.
  return lunarMonths ?? integerRange(BIRTH_MONTH_MIN, BIRTH_MONTH_MAX)
}

/** The solar list never shrinks: a short month must not silently change a chosen day. */
export function birthDayOptions(calendar: Calendar, year: number, month: number): number[] {
  // Where the length of a lunar month can't be told, 30 days are offered, the most such a month
  // can have.
  const length = calendar === 'lunar' ? (lunarMonthDays(year, month) ?? 30) : BIRTH_DAY_MAX
  return integerRange(BIRTH_DAY_MIN, length)
}

export function keepLunarMonth(month: number, monthOptions: readonly number[], allowUnset: boolean): number {
  if (monthOptions.includes(month)) return month
  if (allowUnset) return Number.NaN
  // A leap month gives way to the plain month of its number, -6 to 6; failing that, the first in
  // the list is taken.
  const baseMonth = Math.abs(month)
  return monthOptions.includes(baseMonth) ? baseMonth : (monthOptions[0] ?? Number.NaN)
}

export function keepBirthDay(day: number, dayOptions: readonly number[], allowUnset: boolean): number {
  if (dayOptions.includes(day)) return day
  // The list ascends, so its last day is the nearest to one that is too large: 30 becomes 29.
  return allowUnset ? Number.NaN : (dayOptions.at(-1) ?? Number.NaN)
}

export function integerRange(first: number, last: number): number[] {
  // Both ends are included, so 0 to 59 gives 60 rows.
  return Array.from({ length: last - first + 1 }, (_, step) => first + step)
}

/*
 * Works out the rows of the birth date and time wheels, which rows are selected, and the birth
 * that follows from a pick. Labels, selected rows and picks draw on the same option lists, so a
 * row number means the same value in all three. Nothing is stored: a pick returns a birth for the
 * caller to keep.
 */
import { BIRTH_DAY_MAX, BIRTH_YEAR_MIN, clampBirthMonth } from '@/shared/birth/BirthValue.ts'
import { MINIMUM_AGE, solarMonthDays } from '@/shared/birth/birthDate.ts'
import { integerRange } from '@/shared/birth/birthWheel.ts'
import { clock } from '@/shared/clock.ts'
import { pad2 } from '@/shared/values.ts'

/** Always solar and always complete. */
export interface OnboardingBirth {
  year: number
  month: number
  day: number
  hour: number
  minute: number
}

interface YearRange {
  min: number
  max: number
}

const HOURS = integerRange(0, 23)
/**
 * Twelve rows, from 0 to 55 in steps of five.
 */
const MINUTES = integerRange(0, 11).map(step => step * 5)

/**
 * A wheel's column number is looked up here, so the order must match the columns that
 * birthDateColumns returns.
 */
const DATE_PARTS = ['year', 'month', 'day'] as const
const TIME_PARTS = ['hour', 'minute'] as const

export const birthYearRange = (nowMs = clock.now()): YearRange => ({
  min: BIRTH_YEAR_MIN,
  max: new Date(nowMs).getFullYear() - MINIMUM_AGE,
})

export function daysInMonth(year: number, month: number): number {
  return solarMonthDays(year, clampBirthMonth(month)) ?? BIRTH_DAY_MAX
}

export const birthYearOptions = ({ min, max } = birthYearRange()) => integerRange(min, max)
export const monthOptions = () => integerRange(1, 12)
export const dayOptions = (year: number, month: number) => integerRange(1, daysInMonth(year, month))

const dateOptions = ({ year, month }: OnboardingBirth, range: YearRange) => ({
  year: birthYearOptions(range),
  month: monthOptions(),
  day: dayOptions(year, month),
})
const TIME_OPTIONS = { hour: HOURS, minute: MINUTES }

/**
 * Labels, selected rows and picks need the same range, since its min is the year in row 0.
 */
export function birthDateColumns(birth: OnboardingBirth, range = birthYearRange()): string[][] {
  const { year, month, day } = dateOptions(birth, range)
  return [
    year.map(value => `${value} 年`),
    month.map(value => `${value} 月`),
    day.map(value => `${value} 日`),
  ]
}

export function birthDateIndices(birth: OnboardingBirth, range = birthYearRange()): number[] {
  const options = dateOptions(birth, range)
  return DATE_PARTS.map(part => rowOf(options[part], birth[part]))
}

export function birthTimeColumns(): string[][] {
  return [HOURS.map(hour => `${pad2(hour)} 点`), MINUTES.map(minute => `${pad2(minute)} 分`)]
}

export function birthTimeIndices(birth: OnboardingBirth): number[] {
  return TIME_PARTS.map(part => rowOf(TIME_OPTIONS[part], birth[part]))
}

function rowOf(options: readonly number[], value: number): number {
  // indexOf gives -1 for a value without a row, such as minute 7, and that becomes row 0.
  return Math.max(0, options.indexOf(value))
}

/** A day that the new month lacks becomes its last one. */
export function pickBirthDate(
  birth: OnboardingBirth,
  column: number,
  index: number,
  range = birthYearRange(),
): OnboardingBirth {
  const part = DATE_PARTS[column]
  const value = part && dateOptions(birth, range)[part][index]
  // A column or row that doesn't exist leaves the birth as it was.
  const picked = part && value !== undefined ? { ...birth, [part]: value } : birth
  // The day is cut after the pick, against the new year and month: 31 March moved to April gives
  // min(31, 30) = 30.
  return { ...picked, day: Math.min(picked.day, daysInMonth(picked.year, picked.month)) }
}

export function pickBirthTime(birth: OnboardingBirth, column: number, index: number): OnboardingBirth {
  const part = TIME_PARTS[column]
  const value = part && TIME_OPTIONS[part][index]
  // Compared with undefined because hour 0 and minute 0 are valid picks that a truth test would
  // drop.
  return part && value !== undefined ? { ...birth, [part]: value } : birth
}

/*
 * Checks the rows of the birth wheels, the selected rows and the effect of a pick, with a fixed
 * time so that the year range stays put. The starting form's birth is the base that the cases
 * change.
 */
import { expect, test } from 'vitest'
import {
  birthDateColumns,
  birthDateIndices,
  birthTimeIndices,
  birthYearRange,
  daysInMonth,
  pickBirthDate,
  pickBirthTime,
} from './onboardingBirth.ts'
import { INITIAL_ONBOARDING_FORM, isMinorBirth } from './onboardingForm.ts'

const { birth } = INITIAL_ONBOARDING_FORM
/**
 * Stands in for the clock: 2026 less fourteen makes 2012 the last year.
 */
const in2026 = Date.parse('2026-03-01T10:00:00+08:00')
const range = birthYearRange(in2026)

test('the wheels begin at the first birth and end fourteen years ago', () => {
  const [years, months, days] = birthDateColumns(birth, range)
  expect([years?.[0], years?.at(-1), years?.length]).toEqual(['1900 年', '2012 年', 113])
  expect([months?.length, days?.at(-1)]).toEqual([12, '31 日'])
  // Rows count from zero: 2000 - 1900 = 100, August is 7 and the 17th is 16.
  expect(birthDateIndices(birth, range)).toEqual([100, 7, 16])
  expect(birthTimeIndices(birth)).toEqual([8, 6])
  // Minute 7 is no multiple of five, so no row matches and row 0 is taken.
  expect(birthTimeIndices({ ...birth, minute: 7 })).toEqual([8, 0])
})

// Row 105 is the year 1900 + 105 = 2005. Row 28 of the days would be the 29th, which February 2023
// lacks.
test.each([
  { name: 'a shorter month takes its last day', from: '2001-03-31', column: 1, row: 3, to: '2001-04-30' },
  { name: 'a common year has no leap day', from: '2004-02-29', column: 0, row: 105, to: '2005-02-28' },
  { name: 'a day is one of the shown month', from: '2023-02-05', column: 2, row: 27, to: '2023-02-28' },
  {
    name: 'a row that is not there changes nothing',
    from: '2023-02-05',
    column: 2,
    row: 28,
    to: '2023-02-05',
  },
])('$name', ({ from, column, row, to }) => {
  const at = (text: string) => {
    const [year = 0, month = 0, day = 0] = text.split('-').map(Number)
    return { ...birth, year, month, day }
  }
  expect(pickBirthDate(at(from), column, row, range)).toEqual(at(to))
})

test('hours and minutes are picked one by one', () => {
  expect(pickBirthTime(pickBirthTime(birth, 0, 23), 1, 11)).toEqual({ ...birth, hour: 23, minute: 55 })
})

// 1900 divides by 100 but not by 400, so it has no leap day. Months 0 and 13 lie outside the year
// and still have to give 31.
test.each([
  [1900, 2, 28],
  [2000, 2, 29],
  [2001, 0, 31],
  [2001, 13, 31],
])('year %i, month %i has %i days', (year, month, days) => {
  expect(daysInMonth(year, month)).toBe(days)
})

test('children under fourteen are told apart by the day', () => {
  // On 1 March 2026 a child born on 2 March 2012 is one day short of fourteen.
  const born = (year: number) => ({ ...birth, year, month: 3, day: 2 })
  expect(isMinorBirth(born(2012), in2026)).toBe(true)
  expect(isMinorBirth(born(2011), in2026)).toBe(false)
})

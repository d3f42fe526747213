/*
 * Checks birth dates through real solar and lunar dates: which days exist, how a date moves
 * between the calendars, and who counts as under 14. The cases lean on 2025, whose leap sixth
 * lunar month has 29 days, and on the edges of the years 1900 to 2100. Conversion is tested on its
 * own first and then through the form's switch, which adds clearing and a message.
 */
import { describe, expect, test } from 'vitest'
import type { Calendar } from '../Subject.ts'
import type { BirthValue } from './BirthValue.ts'
import { convertBirthCalendar, isUnder14, isValidBirthDate } from './birthDate.ts'
import { switchBirthCalendar } from './switchBirthCalendar.ts'

/**
 * The time is fixed at 08:30, so a comparison of whole values also shows that hour and minute
 * survive a conversion.
 */
const birth = (birthYear: number, birthMonth: number, birthDay: number): BirthValue => ({
  birthYear,
  birthMonth,
  birthDay,
  birthHour: 8,
  birthMinute: 30,
})

test.each<{ name: string; calendar: Calendar; date: [number, number, number]; valid: boolean }>([
  { name: '29 February of a leap year', calendar: 'solar', date: [2000, 2, 29], valid: true },
  { name: '29 February of a common year', calendar: 'solar', date: [1900, 2, 29], valid: false },
  { name: '31 April', calendar: 'solar', date: [1990, 4, 31], valid: false },
  { name: 'a negative solar month', calendar: 'solar', date: [2025, -6, 1], valid: false },
  { name: 'the leap month of its year', calendar: 'lunar', date: [2025, -6, 29], valid: true },
  { name: 'day 30 of a month with 29 days', calendar: 'lunar', date: [2025, -6, 30], valid: false },
  { name: 'a leap month that the year lacks', calendar: 'lunar', date: [2024, -6, 1], valid: false },
  { name: 'a date without a day', calendar: 'solar', date: [1990, 5, Number.NaN], valid: false },
  { name: 'a year before 1900', calendar: 'solar', date: [1899, 5, 1], valid: false },
])('$name: valid is $valid', ({ calendar, date, valid }) => {
  expect(isValidBirthDate(birth(...date), calendar)).toBe(valid)
})

describe('switching the calendar', () => {
  test('carries the time over', () => {
    const { value, ok } = convertBirthCalendar(birth(2025, 7, 25), 'solar', 'lunar')
    expect(ok).toBe(true)
    expect(value).toEqual(birth(2025, -6, 1))
    // The way back must give the starting day, which fails if the leap sixth month is taken for
    // the plain sixth.
    expect(convertBirthCalendar(value, 'lunar', 'solar').value).toEqual(birth(2025, 7, 25))
  })

  test.each<[string, BirthValue, Calendar, Calendar]>([
    ['before the first lunar new year', birth(1900, 1, 30), 'solar', 'lunar'],
    ['a lunar day that falls into 2101', birth(2100, 12, 10), 'lunar', 'solar'],
    ['a day that does not exist', birth(2001, 2, 31), 'solar', 'lunar'],
  ])('leaves the value alone: %s', (_name, value, from, to) => {
    // A refused conversion returns the input date unchanged, not a half-converted one.
    expect(convertBirthCalendar(value, from, to)).toEqual({ value, ok: false })
  })
})

test('a form switches its calendar with a whole date, clears parts of one, and says when it can not', () => {
  expect(switchBirthCalendar(birth(2025, 7, 25), 'solar', 'lunar')).toEqual({
    value: birth(2025, -6, 1),
    calendar: 'lunar',
  })
  // Without a month there is nothing to convert, so year and day are cleared too, while the time
  // stays and the calendar still changes.
  expect(switchBirthCalendar(birth(2025, Number.NaN, 3), 'solar', 'lunar')).toEqual({
    value: birth(Number.NaN, Number.NaN, Number.NaN),
    calendar: 'lunar',
  })
  // Here the calendar stays lunar, since the kept numbers are only right in that calendar.
  expect(switchBirthCalendar(birth(2100, 12, 10), 'lunar', 'solar')).toEqual({
    value: birth(2100, 12, 10),
    calendar: 'lunar',
    message: '这个日期没法换成阳历，麻烦重选一下',
  })
})

test.each<{ name: string; value: BirthValue; calendar?: Calendar; under: boolean }>([
  { name: 'on the fourteenth birthday', value: birth(2012, 6, 15), under: true },
  { name: 'the day after it', value: birth(2012, 6, 14), under: false },
  { name: 'with a birthday later this year', value: birth(2012, 7, 1), under: true },
  { name: 'by a lunar date, compared as solar', value: birth(2012, -4, 26), calendar: 'lunar', under: true },
  { name: 'by the lunar day before', value: birth(2012, -4, 25), calendar: 'lunar', under: false },
  { name: 'without a day', value: birth(2024, 1, Number.NaN), under: false },
])('under 14 $name: $under', ({ value, calendar, under }) => {
  // Months count from 0 in this constructor, so the moment is noon on 15 June 2026, in local time
  // as `isUnder14` reads it.
  expect(isUnder14(value, new Date(2026, 5, 15, 12).getTime(), calendar)).toBe(under)
})

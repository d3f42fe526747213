/*
 * Tests the conversion between solar and lunar dates against the whole table, then against known
 * dates, leap months and bad input. The first two tests walk all years and days, so one wrong
 * table entry shows up as a gap or a failed round trip.
 */
import { expect, test } from 'vitest'
import {
  dateOfUtcDayNumber,
  lunarNewYearDate,
  lunarToSolar,
  solarToLunar,
  utcDayNumber,
} from './lunarDates.ts'
import { lunarMonthDays, lunarMonthsOfYear, lunarYearInfo } from './lunarTable.ts'

const dayNumberOf = (date: { y: number; m: number; d: number } | null) =>
  date ? utcDayNumber(date.y, date.m, date.d) : Number.NaN

test('each lunar year ends where the next one begins', () => {
  // Stops at 2099, since each year is compared with the new year after it and the table ends with
  // 2100.
  for (let year = 1900; year < 2100; year += 1) {
    const days = lunarMonthsOfYear(year)?.reduce((sum, month) => sum + (lunarMonthDays(year, month) ?? 0), 0)
    expect(dayNumberOf(lunarNewYearDate(year)) + (days ?? 0), `${year}`).toBe(
      dayNumberOf(lunarNewYearDate(year + 1)),
    )
  }
})

test('every solar day of the table has one lunar date that leads back to it', () => {
  const lastDay = dayNumberOf(lunarToSolar(2100, 12, 29))
  for (let day = dayNumberOf(lunarNewYearDate(1900)); day <= lastDay; day += 1) {
    const solar = dateOfUtcDayNumber(day)
    const lunar = solarToLunar(solar.y, solar.m, solar.d)
    // A null from solarToLunar is passed on and fails the comparison as well.
    expect(lunar && lunarToSolar(lunar.year, lunar.month, lunar.day)).toEqual(solar)
  }
})

test.each([
  { name: 'new year', lunar: [2024, 1, 1], solar: [2024, 2, 10] },
  { name: 'a leap month', lunar: [2023, -2, 1], solar: [2023, 3, 22] },
  { name: 'the rare leap eleventh month', lunar: [2033, -11, 1], solar: [2033, 12, 22] },
  {
    name: 'mid-autumn in a year that system calendars get wrong',
    lunar: [1987, 8, 15],
    solar: [1987, 10, 7],
  },
  { name: 'the end of a year, in the next solar one', lunar: [1988, 12, 1], solar: [1989, 1, 8] },
])('$name', ({ lunar: [year = 0, month = 0, day = 0], solar: [y = 0, m = 0, d = 0] }) => {
  expect(lunarToSolar(year, month, day)).toEqual({ y, m, d })
  expect(solarToLunar(y, m, d)).toEqual({ year, month, day })
})

test('leap months come right after their month', () => {
  expect(lunarMonthsOfYear(2025)).toEqual([1, 2, 3, 4, 5, 6, -6, 7, 8, 9, 10, 11, 12])
  expect(lunarMonthDays(2025, -6)).toBe(29)
  expect(lunarMonthDays(2024, -6)).toBeNull()
})

test('nothing outside the table, and no date that does not exist', () => {
  for (const year of [1899, 2101, 2000.5, Number.NaN]) {
    expect(lunarYearInfo(year)).toBeNull()
    expect(lunarMonthsOfYear(year)).toBeNull()
    expect(lunarNewYearDate(year)).toBeNull()
    expect(lunarToSolar(year, 1, 1)).toBeNull()
  }
  // One day before the table's first new year; the next line is one day past its last month.
  expect(solarToLunar(1900, 1, 30)).toBeNull()
  expect(solarToLunar(2101, 1, 29)).toBeNull()
  // The leap sixth month of 2025 has 29 days.
  expect(lunarToSolar(2025, -6, 30)).toBeNull()
  expect(lunarToSolar(2025, 1, 0)).toBeNull()
  expect(lunarToSolar(2025, 1, 1.5)).toBeNull()
  // Date.UTC would roll month 13 over into the next year, so it has to be rejected first.
  expect(solarToLunar(2025, 13, 1)).toBeNull()
})

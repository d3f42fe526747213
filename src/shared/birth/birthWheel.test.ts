/*
 * Checks that the rows of the birth wheel and the birth value translate into each other without
 * loss, and what a pick does to the other columns. Row numbers shift by one behind a not-set row,
 * and lunar lists change with the year and month, so the cases centre on 2025 with its leap sixth
 * month and on 2024 without one.
 */
import { describe, expect, test } from 'vitest'
import { type BirthValue, EMPTY_BIRTH_VALUE } from './BirthValue.ts'
import {
  applyWheelPick,
  birthValueFromWheelIndices,
  birthWheelColumns,
  birthWheelIndices,
  keepBirthDay,
  keepLunarMonth,
} from './birthWheel.ts'
import { fromVisibleWheelIndex, listWheelValue, toVisibleWheelIndex, WHEEL_UNSET } from './wheelIndex.ts'

const birth: BirthValue = { birthYear: 2025, birthMonth: 5, birthDay: 30, birthHour: 0, birthMinute: 59 }
const solar = { allowUnset: true }
const lunar = { allowUnset: true, calendar: 'lunar' } as const

describe('rows and values', () => {
  test('an empty birth rests on the not-set rows, the year between 1999 and 2000', () => {
    const columns = birthWheelColumns(EMPTY_BIRTH_VALUE, solar)
    const indices = birthWheelIndices(EMPTY_BIRTH_VALUE, solar)
    // The not-set row of the year stands at 2000 - 1900 = 100; the other columns have theirs on
    // top.
    expect(indices).toEqual([100, 0, 0, 0, 0])
    expect(columns.map((column, i) => column[indices[i] ?? 0])).toEqual(Array(5).fill(WHEEL_UNSET))
    expect(columns[0].slice(99, 102)).toEqual([1999, WHEEL_UNSET, 2000])
    expect(birthValueFromWheelIndices(indices, solar)).toEqual(EMPTY_BIRTH_VALUE)
  })

  test.each([
    { name: 'solar with not-set rows', value: { ...birth, birthYear: 1999 }, options: solar },
    { name: 'solar without', value: birth, options: {} },
    { name: 'lunar leap month', value: { ...birth, birthMonth: -6, birthDay: 29 }, options: lunar },
    {
      name: 'lunar without not-set rows',
      value: { ...birth, birthDay: 29 },
      options: { calendar: 'lunar' } as const,
    },
  ])('the rows of a value lead back to it: $name', ({ value, options }) => {
    const indices = birthWheelIndices(value, options)
    const columns = birthWheelColumns(value, options)
    // This relies on the fields of the value standing in column order: year, month, day, hour,
    // minute.
    expect(columns.map((column, i) => column[indices[i] ?? -1])).toEqual(Object.values(value))
    expect(birthValueFromWheelIndices(indices, options)).toEqual(value)
  })

  test('the not-set row leaves the shown list once the part is set', () => {
    const [years] = birthWheelColumns(birth, solar)
    // With the not-set row 100 hidden, the year 2000 moves up from row 101 to 100, and back again
    // below.
    expect(toVisibleWheelIndex(years, 101, false)).toBe(100)
    expect(fromVisibleWheelIndex(years, 100, false)).toBe(101)
    expect(toVisibleWheelIndex(years, 101, true)).toBe(101)
    // A row past the end lands on the last one: 201 years and the not-set row make 202 rows, so
    // 201.
    expect(fromVisibleWheelIndex(years, 999, false)).toBe(201)
    expect(listWheelValue(99, [1, 2, 3], true)).toBe(3)
  })
})

describe('picking a row', () => {
  test('a solar day stays when the new month lacks it', () => {
    // Row 2 is February, because row 0 is the not-set one.
    const february = applyWheelPick({ ...birth, birthDay: 31 }, 1, 2, solar)
    expect(february).toMatchObject({ birthMonth: 2, birthDay: 31 })
  })

  test('a lunar month is kept by value when a leap month comes or goes before it', () => {
    const august = { ...birth, birthMonth: 8, birthDay: 1 }
    // In 2025 the eighth month is on row 9, behind the leap month; in 2024 row 9 would be the
    // ninth. The added 1 in the year row skips the not-set row.
    expect(applyWheelPick(august, 0, 2024 - 1900 + 1, lunar)).toMatchObject({
      birthYear: 2024,
      birthMonth: 8,
    })
  })

  test('a leap month that the new year lacks becomes unset, and so does day 30 of a short month', () => {
    const leap = { ...birth, birthMonth: -6, birthDay: 20 }
    expect(applyWheelPick(leap, 0, 2024 - 1900 + 1, lunar)).toMatchObject({
      birthMonth: Number.NaN,
      birthDay: 20,
    })
    const sixth = { ...birth, birthMonth: 6, birthDay: 30 }
    // Row 7 is the leap sixth month, right after the plain sixth on row 6. It has 29 days, so day
    // 30 can't stay.
    expect(applyWheelPick(sixth, 1, 7, lunar)).toMatchObject({ birthMonth: -6, birthDay: Number.NaN })
  })

  test('without a not-set row the nearest month and day take over', () => {
    // The leap month falls back to the plain month of the same number, and the day to the last one
    // there is.
    expect(keepLunarMonth(-6, [5, 6, 7], false)).toBe(6)
    expect(keepBirthDay(30, [28, 29], false)).toBe(29)
  })
})

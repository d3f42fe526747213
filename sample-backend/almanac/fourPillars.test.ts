// @vitest-environment node
import { expect, test } from 'vitest'
import { fourPillars, lunarDateText } from './fourPillars.ts'
import { pairText } from './stems.ts'

/**
 * Builds a moment on the full hour with the hour marked as known; otherwise fourPillars would
 * return no time pillar.
 */
const born = (year: number, month: number, day: number, hour: number) => ({
  year,
  month,
  day,
  hour,
  minute: 0,
  isHourKnown: true,
})

// The two cases on 4 February 2024 share a day pillar but differ in year and month, so they pin
// the turn within one day. The 23:00 case expects the day pillar of 1 January 2000.
test.each([
  { name: 'a summer noon', at: born(1990, 7, 10, 12), pillars: '庚午 癸未 丙子 甲午' },
  { name: 'before 立春 the old year still counts', at: born(2024, 2, 4, 10), pillars: '癸卯 乙丑 戊戌 丁巳' },
  { name: 'after 立春 the new year has begun', at: born(2024, 2, 4, 18), pillars: '甲辰 丙寅 戊戌 辛酉' },
  { name: 'at 23:00 the next day begins', at: born(1999, 12, 31, 23), pillars: '己卯 丙子 戊午 壬子' },
])('$name', ({ at, pillars }) => {
  const { year, month, day, time } = fourPillars(at)
  expect([year, month, day, time ?? -1].map(pairText).join(' ')).toBe(pillars)
})

test('writes the lunar birthday out', () => {
  expect(lunarDateText(born(1990, 7, 10, 12))).toBe('一九九〇年闰五月十八')
})

/*
 * Turns a date range into days and days into the wheels of the picker. The wheels depend on one
 * another: the year narrows the months, year and month narrow the days, and the granularity of the
 * event adds a wheel for hours, for halves of the day, or none. No state is kept; a pick returns a
 * new candidate, from which the caller builds the next wheels.
 */
import { EARTHLY_BRANCHES } from '@/shared/charts/chartSymbols.ts'
import {
  type CalendarDay,
  DAY_HALF_NAMES,
  DAY_HALVES,
  type ZeshiCandidate,
  type ZeshiGranularity,
} from '../ZeshiCandidate.ts'

const ZESHI_EVENT_GRANULARITY: Readonly<Record<string, ZeshiGranularity>> = {
  结婚: 'hour',
  领证: 'half',
  订婚: 'hour',
  搬家: 'hour',
  开业: 'hour',
  签约交易: 'half',
  提车: 'half',
  装修动土: 'hour',
  出行: 'day',
  办酒席: 'day',
}

/**
 * The user's own words can arrive here, and they count as 'day'. The own-property test keeps a
 * text such as "constructor" from finding something inherited.
 */
export const zeshiEventGranularity = (event: string): ZeshiGranularity =>
  Object.hasOwn(ZESHI_EVENT_GRANULARITY, event) ? (ZESHI_EVENT_GRANULARITY[event] ?? 'day') : 'day'

/** Every day from the first to the last, both given as "2025-01-31". */
export function zeshiDateRange(minDate: string, maxDate: string): CalendarDay[] {
  const days: CalendarDay[] = []
  // Midnight UTC of the last day, which is itself included. A range that ends before it starts
  // gives an empty list.
  const last = Date.parse(maxDate)
  // In UTC no day is longer than another.
  for (const day = new Date(minDate); day.getTime() <= last; day.setUTCDate(day.getUTCDate() + 1)) {
    // Months count from 0 in Date and from 1 in a calendar day.
    days.push({ y: day.getUTCFullYear(), m: day.getUTCMonth() + 1, d: day.getUTCDate() })
  }
  return days
}

interface CandidateWheel {
  label: string
  rows: string[]
  /** The selected row. */
  index: number
  testIdBase: string
  /** What the candidate becomes with another row. */
  pick(row: number): ZeshiCandidate
}

const NO_TIME = '不填'

/** The wheels that the candidate stands on: only days of the range can be reached. */
export function candidateWheels(
  days: readonly CalendarDay[],
  candidate: ZeshiCandidate,
  granularity: ZeshiGranularity,
): CandidateWheel[] {
  const { y, m, d, hourZhi, half } = candidate
  const inYear = days.filter(day => day.y === y)
  const inMonth = inYear.filter(day => day.m === m)
  // The candidate's part must occur among the given days; otherwise indexOf yields -1 and no row
  // is selected.
  const dayWheel = (part: keyof CalendarDay, among: readonly CalendarDay[], name: string, unit: string) => {
    // The set drops repeats and keeps the order of the days.
    const values = [...new Set(among.map(day => day[part]))]
    return {
      label: unit,
      rows: values.map(value => `${value} ${unit}`),
      index: values.indexOf(candidate[part]),
      testIdBase: `zeshi.window.wheel-${name}`,
      // Takes over a whole day, the first with that value, so year, month and day fit together:
      // from 25 December 2026, picking 2027 in a range up to 10 January lands on 1 January. A set
      // time is kept, and a row that doesn't exist changes nothing.
      pick: (row: number) => ({ ...candidate, ...among.find(day => day[part] === values[row]) }),
    }
  }
  const wheels: CandidateWheel[] = [
    dayWheel('y', days, 'year', '年'),
    dayWheel('m', inYear, 'month', '月'),
    dayWheel('d', inMonth, 'day', '日'),
  ]
  if (granularity === 'hour') {
    wheels.push({
      label: '时辰',
      rows: [NO_TIME, ...EARTHLY_BRANCHES.map(branch => `${branch}时`)],
      index: EARTHLY_BRANCHES.indexOf(hourZhi ?? '') + 1,
      testIdBase: 'zeshi.window.wheel-hour',
      // Row 0 leaves the time out, so the branches start at row 1. The same shift in index turns
      // the -1 of a missing hour into row 0.
      pick: row => ({ y, m, d, ...(row > 0 && { hourZhi: EARTHLY_BRANCHES[row - 1] }) }),
    })
  }
  if (granularity === 'half') {
    wheels.push({
      label: '时段',
      rows: [NO_TIME, ...DAY_HALVES.map(name => DAY_HALF_NAMES[name])],
      index: half ? DAY_HALVES.indexOf(half) + 1 : 0,
      testIdBase: 'zeshi.window.wheel-half',
      // Built from the date alone, so row 0 really removes the half.
      pick: row => ({ y, m, d, ...(row > 0 && { half: DAY_HALVES[row - 1] }) }),
    })
  }
  return wheels
}

/*
 * Checks the answer for the identity card and builds a typed copy of it. `parseHomeCast` needs the
 * day pillar and a gender, then hands the chart and the scroll to their own parsers, whose null
 * leaves just that part empty. A wrong shape doesn't throw: `?.` and `?? {}` make missing levels
 * read as undefined, which the checks turn down.
 */
import { isText } from '@/shared/isText.ts'
import { type Gender, isGender } from '@/shared/Subject.ts'
import { asPlainObject, isFiniteNumber } from '@/shared/values.ts'

/** A heavenly stem with an earthly branch. */
export interface GanZhi {
  gan: string
  zhi: string
}

export interface HomeChart {
  year: GanZhi
  month: GanZhi
  day: GanZhi
  time: GanZhi
  solarDate: string
  lunarDate: string
  /**
   * Null means unknown and 0 is a real hour, so compare with null instead of testing for truth.
   */
  birthHour: number | null
  birthMinute: number | null
}

export interface HomeNameScroll {
  benKey: string
  gender: Gender
  name: string
  age: number
}

export interface HomeCast {
  dayPillar: { day: GanZhi; gender: Gender }
  chart: HomeChart | null
  nameScroll: HomeNameScroll | null
}

/** Without its day pillar the card can't stand; a broken chart or scroll is only left out. */
export function parseHomeCast(body: unknown): HomeCast | null {
  const fields = asPlainObject(body)
  const dayPillar = asPlainObject(fields?.dayPillar)
  const day = parseGanZhi(dayPillar?.day)
  const gender = dayPillar?.gender
  if (!day || !isGender(gender)) return null
  return {
    dayPillar: { day, gender },
    chart: parseHomeChart(fields?.chart),
    nameScroll: parseNameScroll(fields?.nameScroll),
  }
}

/**
 * A pillar is whole or null: a stem without its branch isn't kept.
 */
export function parseGanZhi(value: unknown): GanZhi | null {
  const { gan, zhi } = asPlainObject(value) ?? {}
  return isText(gan) && isText(zhi) ? { gan, zhi } : null
}

export function parseHomeChart(value: unknown): HomeChart | null {
  const fields = asPlainObject(value)
  if (!fields) return null
  const year = parseGanZhi(fields.year)
  const month = parseGanZhi(fields.month)
  const day = parseGanZhi(fields.day)
  const time = parseGanZhi(fields.time)
  const { solarDate, lunarDate, birthHour, birthMinute } = fields
  // The four pillars and both dates are required; a bad hour or minute only becomes null.
  if (!year || !month || !day || !time || !isText(solarDate) || !isText(lunarDate)) return null
  return {
    year,
    month,
    day,
    time,
    solarDate,
    lunarDate,
    birthHour: finiteOrNull(birthHour),
    birthMinute: finiteOrNull(birthMinute),
  }
}

function parseNameScroll(value: unknown): HomeNameScroll | null {
  const { benKey, gender, name, age } = asPlainObject(value) ?? {}
  const years = finiteOrNull(age)
  // `years` is compared with null because `!years` would also reject an age of 0.
  if (!isText(benKey) || !isGender(gender) || !isText(name) || years === null) return null
  return { benKey, gender, name, age: years }
}

function finiteOrNull(value: unknown): number | null {
  return isFiniteNumber(value) ? value : null
}

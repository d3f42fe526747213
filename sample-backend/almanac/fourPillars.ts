import { lunarToSolar, solarToLunar, utcDayNumber } from '@/shared/lunar/lunarDates.ts'
import type { Subject } from '@/shared/Subject.ts'
import { mod, pairOf, stemOf } from './stems.ts'

const DAY_MS = 86_400_000
const BEIJING_MS = 8 * 3_600_000
/** The sun's longitude at 立春, where year and month begin. */
const SPRING = 315

export interface BirthMoment {
  year: number
  month: number
  day: number
  hour: number
  minute: number
  isHourKnown: boolean
}

/** Places in the cycle of sixty; `time` is null without a known hour. */
export interface FourPillars {
  year: number
  month: number
  day: number
  time: number | null
}

export function birthMoment(subject: Subject): BirthMoment {
  const { calendar, birthYear, birthMonth, birthDay } = subject
  const lunar = calendar === 'lunar' ? lunarToSolar(birthYear, birthMonth, birthDay) : null
  return {
    year: lunar?.y ?? birthYear,
    month: lunar?.m ?? Math.abs(birthMonth),
    day: lunar?.d ?? birthDay,
    hour: subject.birthHour,
    minute: subject.birthMinute ?? 0,
    isHourKnown: !subject.birthHourUnknown,
  }
}

/** Full years on a day given as 2026-01-01. */
export function ageOn(day: string, { year, month, day: monthDay }: BirthMoment) {
  const [nowYear = 0, nowMonth = 0, nowDay = 0] = day.split('-').map(Number)
  const hadBirthday = nowMonth > month || (nowMonth === month && nowDay >= monthDay)
  return Math.max(0, nowYear - year - (hadBirthday ? 0 : 1))
}

const instant = ({ year, month, day, hour, minute }: BirthMoment) =>
  Date.UTC(year, month - 1, day, hour, minute) - BEIJING_MS

/** In degrees, good to a hundredth: enough to place a birth among the solar terms. */
function sunLongitude(ms: number) {
  const days = ms / DAY_MS + 2440587.5 - 2451545
  const anomaly = ((357.528 + 0.9856003 * days) * Math.PI) / 180
  return mod(280.46 + 0.9856474 * days + 1.915 * Math.sin(anomaly) + 0.02 * Math.sin(2 * anomaly), 360)
}

/** The year by 立春, the month by solar terms, the day from 23:00 on. */
export function fourPillars(moment: BirthMoment): FourPillars {
  const longitude = sunLongitude(instant(moment))
  const isBeforeSpring = moment.month <= 2 && longitude < SPRING && longitude > 200
  const year = mod(moment.year - (isBeforeSpring ? 1 : 0) - 4, 60)
  const monthsSinceSpring = Math.floor(mod(longitude - SPRING, 360) / 30)
  const month = pairOf(mod(stemOf(year) * 2 + 2 + monthsSinceSpring, 10), mod(monthsSinceSpring + 2, 12))

  const isLate = moment.isHourKnown && moment.hour === 23
  const day = dayPair(moment.year, moment.month, moment.day + (isLate ? 1 : 0))
  const hourBranch = mod(Math.floor((moment.hour + 1) / 2), 12)
  const time = moment.isHourKnown ? pairOf(mod(stemOf(day) * 2 + hourBranch, 10), hourBranch) : null
  return { year, month, day, time }
}

/** 1 January 1970 was a 辛巳 day. */
export const dayPair = (year: number, month: number, day: number) =>
  mod(utcDayNumber(year, month, day) + 17, 60)

/** Full days from the birth to the next (or back to the previous) turn of the month. */
export function daysToMonthTurn(moment: BirthMoment, isForward: boolean) {
  const start = instant(moment)
  const monthOf = (ms: number) => Math.floor(mod(sunLongitude(ms) - SPRING, 360) / 30)
  const step = isForward ? DAY_MS : -DAY_MS
  let days = 0
  while (monthOf(start + (days + 1) * step) === monthOf(start)) days += 1
  return days
}

const NUMERALS = [...'〇一二三四五六七八九']
const MONTHS = ['正', '二', '三', '四', '五', '六', '七', '八', '九', '十', '冬', '腊']

function lunarDayText(day: number) {
  if (day === 10) return '初十'
  if (day === 20) return '二十'
  if (day === 30) return '三十'
  return `${['初', '十', '廿'][Math.floor(day / 10)]}${NUMERALS[day % 10]}`
}

export function lunarMonthDayText(year: number, month: number, day: number) {
  const lunar = solarToLunar(year, month, day)
  if (!lunar) return ''
  return `${lunar.month < 0 ? '闰' : ''}${MONTHS[Math.abs(lunar.month) - 1]}月${lunarDayText(lunar.day)}`
}

/** As 一九九〇年闰五月十八. */
export function lunarDateText({ year, month, day }: BirthMoment) {
  const lunarYear = solarToLunar(year, month, day)?.year ?? year
  const digits = [...String(lunarYear)].map(digit => NUMERALS[Number(digit)]).join('')
  return `${digits}年${lunarMonthDayText(year, month, day)}`
}

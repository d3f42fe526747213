import { parseIsoDate } from '@/shared/isoDate.ts'
import { asPlainObject, isNonBlankString, isOneOf, type PlainObject } from '@/shared/values.ts'

const ZESHI_LEVELS = ['上吉', '吉', '平'] as const

/** The best days for an event, for the card of their report. */
export interface ZeshiRecap {
  event: string
  recommendations: ZeshiRecapDay[]
  /** The days that were searched: 3月1日—3月30日. */
  windowText?: string
}

export interface ZeshiRecapDay {
  /** As "2026-03-05". */
  date: string
  /** 3/5 */
  dayText: string
  /** One of 日一二三四五六. */
  week: string
  /** What is said of the day. */
  line: string
  /** The day's stem and branch. */
  gz?: string
  /** The hour, the half of the day, or the time that suits best. */
  timeText?: string
  level?: (typeof ZESHI_LEVELS)[number]
}

const SHOWN_DAYS = 3

export function parseZeshiRecap(payload: unknown): ZeshiRecap | null {
  const { event, recommendations: listed, candidate, window } = asPlainObject(payload) ?? {}
  if (!isNonBlankString(event) || !Array.isArray(listed)) return null
  const recommendations = listed.flatMap(day => parseZeshiDay(day) ?? []).slice(0, SHOWN_DAYS)
  if (recommendations.length < Math.min(SHOWN_DAYS, listed.length)) return null
  // A day that the user had in mind isn't shown, but one that can't be read means another form of recap.
  if (candidate != null && !parseZeshiDay(candidate)) return null
  const windowText = windowLabel(window)
  return { event: event.trim(), recommendations, ...(windowText && { windowText }) }
}

function parseZeshiDay(value: unknown): ZeshiRecapDay | null {
  const day = asPlainObject(value)
  const date = typeof day?.date === 'string' && parseIsoDate(day.date)
  if (!day || !date || !isNonBlankString(day.line)) return null
  const hour = filledText(day, 'hour')
  const timeText = hour ? `吉时 · ${hour}` : (filledText(day, 'half') ?? filledText(day, 'time'))
  const gz = filledText(day, 'gz')
  return {
    date: String(day.date),
    dayText: `${date.month}/${date.day}`,
    week: date.week,
    line: day.line.trim(),
    ...(gz && { gz }),
    ...(timeText && { timeText }),
    ...(isOneOf(ZESHI_LEVELS, day.level) && { level: day.level }),
  }
}

function filledText(day: PlainObject, field: string): string | undefined {
  const text = day[field]
  return isNonBlankString(text) ? text.trim() : undefined
}

function windowLabel(window: unknown): string | undefined {
  const { from, to } = asPlainObject(window) ?? {}
  const [first, last] = [from, to].map(date => (typeof date === 'string' ? parseIsoDate(date) : null))
  return first && last ? `${first.month}月${first.day}日—${last.month}月${last.day}日` : undefined
}

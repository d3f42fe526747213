import { textOf } from './looseFields.ts'
import { pad2 } from './values.ts'

/** Null for a time that can't be read, or no text at all: answers are read leniently. */
export function parseTime(isoTime: string | null | undefined): Date | null {
  const time = new Date(textOf(isoTime).trim())
  return Number.isNaN(time.getTime()) ? null : time
}

/** The day where the user is: 3月5日. */
export const monthDayLabel = (time: Date) => `${time.getMonth() + 1}月${time.getDate()}日`

/** The day where the user is, as 2026-05-03. */
export const localDayKey = (time: Date) =>
  `${time.getFullYear()}-${pad2(time.getMonth() + 1)}-${pad2(time.getDate())}`

/** The same; null without a readable time. */
export function localDayText(isoTime: string | null | undefined): string | null {
  const time = parseTime(isoTime)
  return time && localDayKey(time)
}

/** 3月5日 08:30, with the year when it isn't this one. */
export function dayTimeLabel(time: Date, now: Date): string {
  const label = `${monthDayLabel(time)} ${pad2(time.getHours())}:${pad2(time.getMinutes())}`
  return time.getFullYear() === now.getFullYear() ? label : `${time.getFullYear()}年${label}`
}

/** 3/05; null without a readable time. */
export function monthDayText(isoTime: string | null | undefined): string | null {
  const time = parseTime(isoTime)
  return time && `${time.getMonth() + 1}/${pad2(time.getDate())}`
}

/** 03/05; null without a readable time. */
export function paddedMonthDayText(isoTime: string | null | undefined): string | null {
  return monthDayText(isoTime)?.padStart(5, '0') ?? null
}

const CHINA_OFFSET_MS = 8 * 60 * 60 * 1000

/** The day in China, as 2026-05-03; "" without a readable time. */
export function chinaDayText(isoTime: string | null | undefined): string {
  const time = parseTime(isoTime)
  return time ? new Date(time.getTime() + CHINA_OFFSET_MS).toISOString().slice(0, 10) : ''
}

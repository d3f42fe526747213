import { clock } from '@/shared/clock.ts'

const DAY_MS = 86_400_000
const BEIJING_MS = 8 * 3_600_000

export const isoTime = (ms: number) => new Date(ms).toISOString()

export const nowTime = () => isoTime(clock.now())

/** The moment `days` ago at this Beijing hour and minute; a negative number lies ahead. */
export function daysAgo(days: number, hour = 12, minute = 0) {
  const midnight = Math.floor((clock.now() + BEIJING_MS) / DAY_MS) * DAY_MS - BEIJING_MS
  return isoTime(midnight - days * DAY_MS + hour * 3_600_000 + minute * 60_000)
}

export const minutesAgo = (minutes: number) => isoTime(clock.now() - minutes * 60_000)

/** The Beijing calendar day, as 2026-01-01. */
export const localDay = (ms = clock.now()) => new Date(ms + BEIJING_MS).toISOString().slice(0, 10)

export const dayAhead = (days: number) => localDay(clock.now() + days * DAY_MS)

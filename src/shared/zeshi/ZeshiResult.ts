import { isDateShaped } from '../isoDate.ts'
import { isOneOf, isPlainObject } from '../values.ts'

export const ZESHI_GRANULARITIES = ['day', 'half', 'hour'] as const

/** The days chosen for one event, with the working that led to them. */
export interface ZeshiResult {
  /** The event as the user knows it. */
  evKey: string
  /** What the almanac calls it. */
  evWord: string
  /** The almanac has no word for this event. */
  generic?: boolean
  genericNote?: string
  /** The window that was searched; dates as "2025-01-31". */
  win: { from: string; to: string; days: number }
  gran: (typeof ZESHI_GRANULARITIES)[number]
  hasBirth: boolean
  /** The person's zodiac animal. */
  sx: string | null
  /** No day fits. */
  empty: boolean
  /** Tradition asks for a chosen hour. */
  strict?: boolean
  marital?: boolean
  /** The months of great benefit. */
  dali?: { line: string; inWindow: boolean }[]
  monthTaboo: { termMonth: string; taboo: string[] }[]
  scan: { date: string; gz: string; note: string; verdict?: '取' | '放' }[]
  /** In the order to show them. */
  recs: ZeshiDay[]
  /** The day that the user had in mind. */
  cand?: ZeshiCandidate
  outside?: { line: string }
  avoid: { date: string; gz: string; line: string }[]
}

export interface ZeshiDay {
  date: string
  gz: string
  lunar: string
  /** What the almanac says of the day. */
  book: string
  /** How it stands with the person's four pillars. */
  you?: string
  level: string
  badge?: string
  hours: { hourZhi: string; time: string; god: string }[]
  half?: string
}

interface ZeshiCandidate {
  date: string
  rec?: { gz: string; lunar: string }
  line: string
  line2: string
  timeLine?: string
  level: string
  hourName?: string
  halfName?: string
}

/** The value itself, or null. The entries of its lists aren't looked at. */
export function parseZeshiResult(value: unknown): ZeshiResult | null {
  if (!isPlainObject(value) || Object.hasOwn(value, 'input')) return null
  const { gran, win, evKey, evWord, hasBirth, empty, recs, scan, monthTaboo, sx } = value
  const isWhole =
    isOneOf(ZESHI_GRANULARITIES, gran) &&
    isPlainObject(win) &&
    [win.from, win.to].every(isDateShaped) &&
    Number.isInteger(win.days) &&
    [evKey, evWord].every(text => typeof text === 'string') &&
    [hasBirth, empty].every(flag => typeof flag === 'boolean') &&
    [recs, scan, monthTaboo].every(Array.isArray) &&
    (sx === null || typeof sx === 'string')
  return isWhole ? (value as unknown as ZeshiResult) : null
}

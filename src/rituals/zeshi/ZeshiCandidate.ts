import { isText } from '@/shared/isText.ts'
import { asPlainObject, isOneOf, pad2 } from '@/shared/values.ts'
import type { ZeshiResult } from '@/shared/zeshi/ZeshiResult.ts'

/** How finely a time is chosen: the day, its half, or a double-hour of it. */
export type ZeshiGranularity = ZeshiResult['gran']

export interface CalendarDay {
  y: number
  m: number
  d: number
}

export const DAY_HALVES = ['am', 'pm'] as const
type DayHalf = (typeof DAY_HALVES)[number]
export const DAY_HALF_NAMES: Record<DayHalf, string> = { am: '上午', pm: '下午' }

/** The time that the user has in mind already. */
export interface ZeshiCandidate extends CalendarDay {
  /** An earthly branch. */
  hourZhi?: string
  half?: DayHalf
}

export function normalizeZeshiCandidate(value: unknown): ZeshiCandidate | null {
  const { y, m, d, hourZhi, half } = asPlainObject(value) ?? {}
  if (!isWithin(y, -Infinity, Infinity) || !isWithin(m, 1, 12) || !isWithin(d, 1, 31)) return null
  return { y, m, d, ...(isText(hourZhi) && { hourZhi }), ...(isOneOf(DAY_HALVES, half) && { half }) }
}

const isWithin = (value: unknown, from: number, to: number): value is number =>
  Number.isInteger(value) && Number(value) >= from && Number(value) <= to

/** Without what the event doesn't ask for. */
export function candidateForGranularity(
  { y, m, d, hourZhi, half }: ZeshiCandidate,
  granularity: ZeshiGranularity,
): ZeshiCandidate {
  return {
    y,
    m,
    d,
    ...(granularity === 'hour' && hourZhi && { hourZhi }),
    ...(granularity === 'half' && half && { half }),
  }
}

export const isoDayOf = ({ y, m, d }: CalendarDay) => `${y}-${pad2(m)}-${pad2(d)}`

/** 5月20日 下午 */
export function formatZeshiCandidate(candidate: ZeshiCandidate, granularity: ZeshiGranularity): string {
  const { m, d, hourZhi, half } = candidateForGranularity(candidate, granularity)
  const time = hourZhi ? `${hourZhi}时` : half && DAY_HALF_NAMES[half]
  return [`${m}月${d}日`, time].filter(Boolean).join(' ')
}

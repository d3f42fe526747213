import {
  BIRTH_HOUR_MAX,
  BIRTH_HOUR_MIN,
  BIRTH_MINUTE_MAX,
  BIRTH_MINUTE_MIN,
  isIntegerInRange,
  parseBirthMonth,
} from '@/shared/birth/BirthValue.ts'
import type { Calendar } from '@/shared/Subject.ts'
import { isFiniteNumber, isOneOf, isPlainObject } from '@/shared/values.ts'

/** A partial birth that the server suggests to the name form. */
export interface BirthPrefill {
  y?: number
  /** Negative for a lunar leap month. */
  m?: number
  d?: number
  h?: number
  mi?: number
  cal?: Calendar
}

/** Keeps the valid parts; nothing when there are none. */
export function parseBirthPrefill(value: unknown): BirthPrefill | undefined {
  if (!isPlainObject(value)) return undefined
  const { y, d, h, mi, cal } = value
  const m = parseBirthMonth(value.m, cal)
  const prefill: BirthPrefill = {
    ...(isFiniteNumber(y) && { y }),
    ...(isFiniteNumber(m) && { m }),
    ...(isFiniteNumber(d) && { d }),
    ...(isIntegerInRange(h, BIRTH_HOUR_MIN, BIRTH_HOUR_MAX) && { h }),
    ...(isIntegerInRange(mi, BIRTH_MINUTE_MIN, BIRTH_MINUTE_MAX) && { mi }),
    ...(isOneOf(['solar', 'lunar'] as const, cal) && { cal }),
  }
  return Object.keys(prefill).length > 0 ? prefill : undefined
}

/*
 * Accepts null as a stated absence of a time and leaves other values to isIsoTime.
 */
import { isIsoTime } from '@/shared/values.ts'

export const isTimeOrNull = (value: unknown): value is string | null => value === null || isIsoTime(value)

import { pad2 } from '@/shared/values.ts'

const clockFields = (time: Date) => [time.getHours(), time.getMinutes(), time.getSeconds()].map(pad2)

/** 2026.05.03 08:30:07, where the user is. */
export function formatRitualTimestamp(timeMs: number): string {
  const time = new Date(timeMs)
  const day = [time.getFullYear(), pad2(time.getMonth() + 1), pad2(time.getDate())].join('.')
  return `${day} ${clockFields(time).join(':')}`
}

export const formatRitualMillis = (timeMs: number) => String(timeMs % 1000).padStart(3, '0')

/** The nine digits of the time of day, down to the millisecond. */
export const seedDigits = (timeMs: number) =>
  clockFields(new Date(timeMs)).join('') + formatRitualMillis(timeMs)

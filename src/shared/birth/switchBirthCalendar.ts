import type { Calendar } from '../Subject.ts'
import type { BirthValue } from './BirthValue.ts'
import { convertBirthCalendar } from './birthDate.ts'

export interface CalendarSwitch {
  value: BirthValue
  calendar: Calendar
  /** Why the calendar stayed as it was. */
  message?: string
}

/** A whole date is converted. Parts of one would mean another day in the other calendar, so they are cleared. */
export function switchBirthCalendar(value: BirthValue, from: Calendar, to: Calendar): CalendarSwitch {
  if (from === to) return { value, calendar: to }
  if (![value.birthYear, value.birthMonth, value.birthDay].every(Number.isFinite)) {
    const noDate = { birthYear: Number.NaN, birthMonth: Number.NaN, birthDay: Number.NaN }
    return { value: { ...value, ...noDate }, calendar: to }
  }
  const converted = convertBirthCalendar(value, from, to)
  if (converted.ok) return { value: converted.value, calendar: to }
  const name = to === 'lunar' ? '农历' : '阳历'
  return { value, calendar: from, message: `这个日期没法换成${name}，麻烦重选一下` }
}

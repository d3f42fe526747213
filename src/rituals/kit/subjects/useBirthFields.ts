/*
 * Holds a birth with its calendar and gender as one state, and hands out the values together with
 * the handlers that change them. Validity and the under-14 check are worked out anew at each
 * render, so they can't lag behind the fields.
 */
import { useState } from 'react'
import type { BirthValue } from '@/shared/birth/BirthValue.ts'
import { isUnder14, isValidBirthDate } from '@/shared/birth/birthDate.ts'
import { switchBirthCalendar } from '@/shared/birth/switchBirthCalendar.ts'
import { clock } from '@/shared/clock.ts'
import type { Calendar, Gender } from '@/shared/Subject.ts'

export interface BirthFieldsState {
  value: BirthValue
  calendar: Calendar
  gender: Gender | null
}

/** A birth that is being put together, for the fields that show it. */
export function useBirthFields(initial: BirthFieldsState) {
  const [birth, setBirth] = useState(initial)
  const [message, setMessage] = useState<string>()
  const { value, calendar } = birth

  return {
    birth,
    /** Why the calendar stayed as it was. */
    message,
    isDate: isValidBirthDate(value, calendar),
    isMinor: isUnder14(value, clock.now(), calendar),
    fields: {
      ...birth,
      onChange(value: BirthValue) {
        setMessage(undefined)
        setBirth(before => ({ ...before, value }))
      },
      onCalendarChange(to: Calendar) {
        // The message is taken out first so that it doesn't end up in the birth; the rest is laid
        // over the state, which leaves the gender alone.
        const { message, ...switched } = switchBirthCalendar(value, calendar, to)
        setMessage(message)
        setBirth(before => ({ ...before, ...switched }))
      },
      onGenderChange: (gender: Gender) => setBirth(before => ({ ...before, gender })),
    },
  }
}

/*
 * Builds the step that asks for a birth, filled in from the person picked earlier or from the
 * label typed for a new one.
 */
import { textOf } from '@/shared/looseFields.ts'
import { ask, personOf, type RitualContext } from './Ritual.ts'

/** Asks for the birth of someone who has none yet, or whose birth is to be changed. */
export function collectBirth(context: RitualContext) {
  const picked = context.ritual.collected.pick_subject ?? {}
  const person = personOf(context, 'pick_subject')
  const label = person?.label ?? textOf(picked.subjectLabel)
  // A new person has an empty subjectId. Their label goes out as pendingLabel unless it is the
  // user, and needsLabel is set when there is none. An unknown hour is left out of the prefill, so
  // a stored placeholder is not shown as a real time.
  return ask('collect_birth', {
    subjectId: person?.id ?? '',
    subjectLabel: label,
    forSelf: picked.isSelf === true,
    ...(!label && { needsLabel: true }),
    ...(label && !person && picked.isSelf !== true && { pendingLabel: label }),
    ...(person && {
      prefill: {
        year: person.birthYear,
        month: person.birthMonth,
        day: person.birthDay,
        ...(!person.birthHourUnknown && { hour: person.birthHour, minute: person.birthMinute }),
        calendar: person.calendar,
        gender: person.gender,
      },
    }),
  })
}

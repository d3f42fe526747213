/*
 * Builds the starting state of a birth form, either from a stored subject or from loose suggested
 * data. Both paths send calendar and gender through `knownChoices`, which drops a value the form
 * has no option for. A number that is missing or out of range becomes NaN, except the minute,
 * which becomes null. A stored subject gives a whole state, a prefill only its value and the
 * choices it knows.
 */
import { textOf } from '../looseFields.ts'
import { type Calendar, type Gender, isGender, type Subject } from '../Subject.ts'
import {
  BIRTH_DAY_MAX,
  BIRTH_DAY_MIN,
  BIRTH_HOUR_MAX,
  BIRTH_HOUR_MIN,
  BIRTH_MINUTE_MAX,
  BIRTH_MINUTE_MIN,
  BIRTH_YEAR_MAX,
  BIRTH_YEAR_MIN,
  type BirthValue,
  EMPTY_BIRTH_VALUE,
  integerInRangeOr,
  isBirthHourUnknown,
  parseBirthMonth,
} from './BirthValue.ts'
import { EMPTY_SUBJECT_FORM, type SubjectFormState } from './subjectForm.ts'

/** A birth that the server suggests to a form. It comes from outside: every part is checked. */
export interface SubjectPrefill {
  year?: unknown
  month?: unknown
  day?: unknown
  hour?: unknown
  minute?: unknown
  calendar?: unknown
  gender?: unknown
}

/** A stored date with a missing part counts as none at all. */
export function subjectFormFromSubject(subject: Subject | null): SubjectFormState {
  // Copies the inner value too, so that a change to one form can't reach the shared empty
  // constants.
  if (!subject) return { ...EMPTY_SUBJECT_FORM, value: { ...EMPTY_BIRTH_VALUE } }
  const { label, relation = null, birthYear, birthMonth, birthDay } = subject
  // `Number.isFinite` converts nothing, so null, undefined and numeric text all count as missing.
  const hasDate = [birthYear, birthMonth, birthDay].every(Number.isFinite)
  // The defaults come first: a calendar or gender that `knownChoices` leaves out keeps its default
  // instead of becoming undefined.
  return {
    ...EMPTY_SUBJECT_FORM,
    ...knownChoices(subject),
    label: textOf(label),
    value: hasDate ? birthValueOf(subject) : { ...EMPTY_BIRTH_VALUE },
    relation,
  }
}

/**
 * Here the parts stand alone, unlike those of a stored date: a good year stays even when the day
 * is out of range.
 */
export function subjectFormFromPrefill(
  prefill: SubjectPrefill,
): Pick<SubjectFormState, 'value'> & Partial<SubjectFormState> {
  const { year, month, day, hour, minute, calendar } = prefill
  return {
    value: {
      birthYear: integerInRangeOr(year, BIRTH_YEAR_MIN, BIRTH_YEAR_MAX, Number.NaN),
      birthMonth: parseBirthMonth(month, calendar),
      birthDay: integerInRangeOr(day, BIRTH_DAY_MIN, BIRTH_DAY_MAX, Number.NaN),
      birthHour: integerInRangeOr(hour, BIRTH_HOUR_MIN, BIRTH_HOUR_MAX, Number.NaN),
      birthMinute: integerInRangeOr(minute, BIRTH_MINUTE_MIN, BIRTH_MINUTE_MAX, null),
    },
    ...knownChoices(prefill),
  }
}

/** The form can't show any other. */
const knownChoices = ({
  calendar,
  gender,
}: Pick<SubjectPrefill, 'calendar' | 'gender'>): { calendar?: Calendar; gender?: Gender } => ({
  ...((calendar === 'solar' || calendar === 'lunar') && { calendar }),
  ...(isGender(gender) && { gender }),
})

function birthValueOf(subject: Subject): BirthValue {
  const { birthYear, birthMonth, birthDay, birthHour, birthMinute, birthHourUnknown } = subject
  const date = { birthYear, birthMonth, birthDay }
  // An unknown hour drops the stored minute as well.
  return isBirthHourUnknown(birthHour, birthHourUnknown)
    ? { ...date, birthHour: Number.NaN, birthMinute: null }
    : { ...date, birthHour, birthMinute }
}

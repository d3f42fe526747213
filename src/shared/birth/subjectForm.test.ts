/*
 * Follows the form for a person from its start to its sending: filling it from a stored person or
 * a suggestion, checking it, building the body to send, and picking out the server's words when
 * that is refused. The cases change one thing at a time in a form that is otherwise complete, so a
 * verdict can be traced to that change.
 */
import { describe, expect, test } from 'vitest'
import { HttpError } from '../HttpError.ts'
import type { Subject } from '../Subject.ts'
import { type BirthValue, EMPTY_BIRTH_VALUE } from './BirthValue.ts'
import { contactLabelErrorMessage, profileBirthErrorMessage } from './subjectErrors.ts'
import {
  DUPLICATE_LABEL_TEXT,
  EMPTY_SUBJECT_FORM,
  SELF_LABEL_RESERVED_TEXT,
  type SubjectFormState,
  subjectBodyFromForm,
  validateSubjectForm,
} from './subjectForm.ts'
import { subjectFormFromPrefill, subjectFormFromSubject } from './subjectFormStart.ts'

const value: BirthValue = { birthYear: 1990, birthMonth: 5, birthDay: 12, birthHour: 8, birthMinute: null }
/**
 * Complete and valid although the minute is open, since a birth may lack it.
 */
const form: SubjectFormState = { ...EMPTY_SUBJECT_FORM, label: '母亲', value, relation: 'parent' }
const mother: Subject = {
  id: 's1',
  kind: 'contact',
  label: '母亲',
  calendar: 'solar',
  gender: 'female',
  ...value,
}

describe('checking the form', () => {
  test.each([
    { label: '  ', error: '给 TA 起个称呼' },
    { label: ' 我 ', error: SELF_LABEL_RESERVED_TEXT },
    { label: 'Self', error: SELF_LABEL_RESERVED_TEXT },
    { label: ' 阿哲', error: DUPLICATE_LABEL_TEXT },
    { label: '本人', error: undefined },
  ])('label "$label"', ({ label, error }) => {
    // Labels are compared without outer blanks on both sides: the taken one ends with a blank, the
    // typed one begins with one.
    const verdict = validateSubjectForm({ ...form, label }, { requireLabel: true, takenLabels: ['阿哲 '] })
    expect(verdict.errors.label).toBe(error)
    // Nothing else in the form is wrong, so the label alone decides the verdict.
    expect(verdict.ok).toBe(!error)
  })

  test('a missing hour keeps the form from being sent without a message', () => {
    const verdict = validateSubjectForm(
      { ...form, value: { ...value, birthHour: Number.NaN } },
      { requireLabel: true },
    )
    // The gap is reported by `birthIncomplete` alone, and `errors` stays empty.
    expect(verdict).toEqual({ ok: false, errors: {}, birthIncomplete: true })
  })

  test('a date that does not exist is named', () => {
    const verdict = validateSubjectForm(
      { ...form, value: { ...value, birthMonth: 2, birthDay: 31 } },
      { requireLabel: false },
    )
    expect(verdict).toMatchObject({ ok: false, errors: { birth: '生辰超出可填范围' } })
  })

  test('a relation is asked for together with the label, unless the form says otherwise', () => {
    const withoutRelation = { ...form, relation: null }
    expect(validateSubjectForm(withoutRelation, { requireLabel: true }).ok).toBe(false)
    expect(validateSubjectForm(withoutRelation, { requireLabel: true, requireRelation: false }).ok).toBe(true)
    expect(subjectBodyFromForm(form, { requireLabel: true })).toHaveProperty('relation', 'parent')
    // A form that asks for no label sends no relation either, even if its state holds one.
    expect(subjectBodyFromForm(form, { requireLabel: false })).not.toHaveProperty('relation')
  })
})

describe('starting the form', () => {
  test('an unknown hour of a stored person starts as not set', () => {
    // The stored hour 8 is a mere filler under this flag. The minute 30 has to go with it, as it
    // says nothing without an hour.
    const stored = { ...mother, birthMinute: 30, birthHourUnknown: true }
    expect(subjectFormFromSubject(stored).value).toEqual({
      ...value,
      birthHour: Number.NaN,
      birthMinute: null,
    })
    // One missing part of the date empties the whole birth, the valid hour included.
    expect(subjectFormFromSubject({ ...mother, birthDay: Number.NaN }).value).toEqual(EMPTY_BIRTH_VALUE)
    expect(subjectFormFromSubject({ ...mother, calendar: null as never }).calendar).toBe('solar')
  })

  test('a suggested birth keeps only its valid parts', () => {
    // Month -3 is dropped because no lunar calendar is given, and hour 24 because 23 is the last.
    // The unknown gender is left out.
    expect(subjectFormFromPrefill({ year: 1990, month: -3, hour: 24, minute: 5, gender: 'x' })).toEqual({
      value: { ...EMPTY_BIRTH_VALUE, birthYear: 1990, birthMinute: 5 },
    })
    // The same month counts once the suggestion says lunar, where it is the leap third month.
    expect(subjectFormFromPrefill({ month: -3, calendar: 'lunar' })).toEqual({
      value: { ...EMPTY_BIRTH_VALUE, birthMonth: -3 },
      calendar: 'lunar',
    })
  })
})

test("only the server's words about labels and births are passed on", () => {
  const refusal = (status: number, code: string, message = '换个称呼') =>
    new HttpError('http', 'refused', { status, body: { code, message } })
  expect(contactLabelErrorMessage(refusal(409, 'PROFILE_CONTACT_LABEL_TAKEN'))).toBe('换个称呼')
  expect(contactLabelErrorMessage(refusal(409, 'PROFILE_CONTACT_LABEL_TAKEN', ''))).toBeUndefined()
  // The code fits, but labels are only looked at for the statuses 400 and 409.
  expect(contactLabelErrorMessage(refusal(422, 'PROFILE_CONTACT_LABEL_TAKEN'))).toBeUndefined()
  // The code decides, not the wording: the text is handed on as it came.
  expect(profileBirthErrorMessage(refusal(400, 'PROFILE_LUNAR_INVALID'))).toBe('换个称呼')
  expect(profileBirthErrorMessage(refusal(400, 'OTHER'))).toBeUndefined()
})

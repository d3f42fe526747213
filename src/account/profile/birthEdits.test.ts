/*
 * Pins down which parts of a profile count as changed and which edits void a birth-chart report.
 * Both groups start from one stored person and an equal form body, and each case alters only what
 * it is about.
 */
import { describe, expect, test } from 'vitest'
import type { Subject, SubjectBody } from '@/shared/Subject.ts'
import { diffSelfProfile, voidsBaziReport } from './birthEdits.ts'

const birth = { birthYear: 1990, birthMonth: 7, birthDay: 10, birthHour: 12, birthMinute: 0 }
const self: Subject = { id: 'me', kind: 'self', label: '林', calendar: 'solar', gender: 'male', ...birth }
const body: SubjectBody = { label: '林', calendar: 'solar', gender: 'male', ...birth }
const bazi = { skillName: 'skill.bazi', status: 'active' }

describe('saving the own profile', () => {
  // The stored name has spaces around it, so an unchanged '林' also shows that names are compared
  // trimmed.
  const diff = (change: Partial<SubjectBody>, stored: Subject | null = self) =>
    diffSelfProfile(
      { ...body, ...change },
      { identity: { displayName: ' 林 ' }, gender: 'male', self: stored },
    )

  test('sends only what has changed', () => {
    expect(diff({})).toEqual({ displayName: null, gender: null, birthBody: null })
    expect(diff({ label: '林川 ' })).toMatchObject({ displayName: '林川', birthBody: null })
    expect(diff({ gender: 'female' })).toMatchObject({ gender: 'female', birthBody: null })
    // A single changed birth field sends the whole body, not just that field.
    expect(diff({ birthMinute: null }).birthBody).toMatchObject({ birthMinute: null })
  })

  test('sends a first birth, and an hour that was unknown until now even if it reads the same', () => {
    expect(diff({}, null).birthBody).toEqual(body)
    // All the fields are equal here; the flag alone makes the birth count as changed.
    expect(diff({}, { ...self, birthHourUnknown: true }).birthBody).toEqual(body)
  })
})

// A first birth is a change to be saved, yet it voids nothing, because there was no earlier chart.
test.each([
  { name: 'another hour', change: { birthHour: 13 }, voids: true },
  { name: 'another calendar', change: { calendar: 'lunar' as const }, voids: true },
  { name: 'another gender', change: { gender: 'female' as const }, voids: true },
  { name: 'another name', change: { label: '山' }, voids: false },
  { name: 'a first birth', change: {}, stored: null, voids: false },
  { name: 'a report out of force', change: { birthHour: 13 }, status: 'superseded', voids: false },
])('$name voids the birth-chart report: $voids', ({ change, stored = self, status = 'active', voids }) => {
  // The default for `stored` replaces only undefined, so the null of the first-birth case gets
  // through. Hour 13 against the stored 12 voids an active report but not a superseded one.
  expect(voidsBaziReport(stored, { ...body, ...change }, [{ ...bazi, status }])).toBe(voids)
})

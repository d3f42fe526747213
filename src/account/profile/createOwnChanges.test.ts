/*
 * Checks the merge of a form with a record that was changed elsewhere while the form was open.
 * What the user altered wins, the rest follows the record, and fields that belong together are
 * taken as a group.
 */
import { expect, test } from 'vitest'
import type { SubjectBody } from '@/shared/Subject.ts'
import { createOwnChanges } from './createOwnChanges.ts'

const opened: SubjectBody = {
  label: '妈妈',
  calendar: 'lunar',
  gender: 'female',
  relation: 'parent',
  birthYear: 1963,
  birthMonth: 4,
  birthDay: 12,
  birthHour: 6,
  birthMinute: 20,
}

test.each([
  { name: 'a name alone', own: { label: '老妈' }, elsewhere: { birthDay: 13, birthHour: 7 } },
  { name: 'an hour, but not the date', own: { birthHour: 7 }, elsewhere: { label: '娘', birthDay: 13 } },
  { name: 'a relation', own: { relation: 'other' as const }, elsewhere: { gender: 'male' as const } },
])('$name that was changed here leaves what was changed elsewhere', ({ own, elsewhere }) => {
  const merged = createOwnChanges()({ ...opened, ...elsewhere }, { ...opened, ...own }, opened)
  expect(merged).toEqual({ ...opened, ...elsewhere, ...own })
})

test('a date stays whole with its calendar, and what isn’t on record comes from the form', () => {
  const solar = { calendar: 'solar', birthYear: 1963, birthMonth: 6, birthDay: 3 } as const
  // Day 14 instead of 12 claims the whole date for the form. Taking only the day would mix it with
  // the solar June date on record.
  const edited = { ...opened, birthDay: 14 }
  expect(createOwnChanges()({ ...opened, ...solar }, edited, opened)).toEqual(edited)
  expect(createOwnChanges()({ label: '娘' }, opened, opened)).toEqual({ ...opened, label: '娘' })
})

test('a change that was stored although its answer got lost can be put back, one from elsewhere stays', () => {
  // Both saves must go through the same function, since it remembers what was sent.
  const withOwnChanges = createOwnChanges()
  const changed = withOwnChanges(opened, { ...opened, birthYear: 1975, label: '老妈' }, opened)
  const onRecord = { ...changed, label: '娘', birthHour: 7 }
  // The year 1975 on record was sent by this form, so 1963 may return. Name and hour differ from
  // what was sent, so they count as somebody else's and stay.
  expect(withOwnChanges(onRecord, opened, opened)).toEqual({ ...opened, label: '娘', birthHour: 7 })
})

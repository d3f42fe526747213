/*
 * Checks when the birth form saves at once, when it asks before replacing a birth, and whom it
 * saves to. `openForm` renders the step with a spied API and a fake `run`, and the tests then
 * type, tap and look at the calls. The profile comes from a function that each test supplies, so
 * records can change between two taps, arrive late or fail. Several tests let `run.answer` fail
 * after a save, because a repeated try must neither ask about its own birth nor add the person
 * twice.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, cleanup, fireEvent, render, screen, waitFor } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import { ritualSnapshot } from '@/chat/engine/testing/ritualSnapshot.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject, SubjectBody } from '@/shared/Subject.ts'
import { queryClient } from '@/state/queryClient.ts'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import type { BirthFormRequest } from '../../payloads/ritualStepPayloads.ts'
import { BirthFormStep } from './BirthFormStep.tsx'

const BIRTH = { birthYear: 1991, birthMonth: 5, birthDay: 12, birthHour: 8, birthMinute: 30 } as const
/**
 * Holds the same birth as the form's prefill. Tests that need a conflict change one field, such as
 * the year to 1990 or the hour to 9.
 */
const onRecord = {
  ...BIRTH,
  id: 'me',
  kind: 'self',
  label: '林见山',
  calendar: 'solar',
  gender: 'male',
} as const
/**
 * `BIRTH` again under the form's own field names. The two must stay equal, or the cases with the
 * same birth would begin to ask.
 */
const prefill = { year: 1991, month: 5, day: 12, hour: 8, minute: 30, calendar: 'solar', gender: 'male' }
/**
 * The starting request: no id, no name, not the user. Tests override just the fields that matter
 * to them.
 */
const stranger: BirthFormRequest = { subjectId: '', subjectLabel: '', forSelf: false, prefill }
const QUESTION = '你的档案里已有生辰'

// The query client is shared by all the tests, so a profile cached by one could otherwise answer
// for the next.
afterEach(() => {
  cleanup()
  queryClient.clear()
})

/** The form of a ritual, which begins with a birth of 1991. The people on record come from `load`. */
function openForm(request: Partial<BirthFormRequest>, load: () => Promise<Partial<ProfileOverview>>) {
  // `load` runs anew for every request, and what it returns is laid over an empty contact list.
  const getProfile = vi
    .spyOn(quietApiClient, 'getProfile')
    .mockImplementation(async () => ({ contacts: [], ...(await load()) }) as unknown as ProfileOverview)
  const saveSelf = vi.spyOn(quietApiClient, 'upsertSelfSubject').mockResolvedValue(onRecord)
  const update = vi.spyOn(quietApiClient, 'updateSubject').mockResolvedValue(onRecord)
  const run = { answer: vi.fn(async () => {}) }
  const ritual = { snapshot: ritualSnapshot({}), run, ownContacts: new Map() } as unknown as RitualProps
  render(
    <QueryClientProvider client={queryClient}>
      <BirthFormStep ritual={ritual} request={{ ...stranger, ...request }} title="" submitLabel="确定" />
    </QueryClientProvider>,
  )
  // The async `act` lets the promises started by the tap settle before the test goes on.
  const tap = (text: string) => act(async () => screen.getByText(text).click())
  return { getProfile, saveSelf, update, run, tap }
}

/** Somebody without a name gets a birth, and is called 我. The records come, or fail to, when `answer` says so. */
async function saveAsSelf() {
  // Placeholders until the promise below hands out its real `resolve` and `reject`.
  let answer = (_: Subject | null) => {}
  let fail = () => {}
  const records = new Promise<Partial<ProfileOverview>>((resolve, reject) => {
    answer = self => resolve({ self })
    fail = () => reject(new Error('offline'))
  })
  const { saveSelf: save, run, tap } = openForm({ needsLabel: true }, () => records)
  fireEvent.input(screen.getByTestId('subject-form.label'), { target: { value: '我' } })
  await tap('朋友')
  await tap('确定')
  // The records are still on their way here, so the form must wait for them instead of saving
  // blindly.
  expect(save).not.toHaveBeenCalled()
  return {
    save,
    run,
    // Calls `answer` through a closure, so it uses the function assigned inside the promise and
    // not the placeholder.
    answer: (self: Subject | null) => act(async () => answer(self)),
    fail: () => act(async () => fail()),
  }
}

test('the user’s own birth is replaced only after a question, however late their record comes', async () => {
  const { save, answer } = await saveAsSelf()
  // 1990 on record against 1991 in the form: a different birth, hence the question.
  await answer({ ...onRecord, birthYear: 1990 })
  expect(screen.getByText(QUESTION)).toBeTruthy()
  expect(save).not.toHaveBeenCalled()
  await act(async () => screen.getByText('更新我的').click())
  expect(save).toHaveBeenCalledOnce()
})

// Two reasons for not asking: there is nothing to replace, or what would be replaced is the same
// birth.
test.each([
  { name: 'a first birth', self: null },
  { name: 'the birth that an earlier try, whose answer got lost, has put on record', self: onRecord },
])('$name is saved without a question', async ({ self }) => {
  const { run, answer } = await saveAsSelf()
  await answer(self)
  await waitFor(() => expect(run.answer).toHaveBeenCalled())
  expect(screen.queryByText(QUESTION)).toBeNull()
})

test('while nobody can tell what is on record, nothing is saved, and the form says so', async () => {
  const { save, fail } = await saveAsSelf()
  // A failed lookup isn't taken for an empty record, since saving then could replace a birth
  // without a question.
  await fail()
  expect(screen.getByText('保存失败，请稍后再试')).toBeTruthy()
  expect(save).not.toHaveBeenCalled()
})

test('somebody who is named with the birth on record keeps the name and the relation that they have', async () => {
  const friend: Subject = { ...onRecord, id: 'friend', kind: 'contact', label: 'Anna', relation: 'lover' }
  // Needed for the first name: 'Ann' doesn't match 'Anna' and so leads to a new contact.
  vi.spyOn(quietApiClient, 'createContactSubject').mockResolvedValue({ ...friend, id: 'new', label: 'Ann' })
  const { update, run, tap } = openForm({ needsLabel: true }, async () => ({ contacts: [friend] }))
  await tap('朋友')
  // Keeps failing, so the form stays open and can be submitted three times.
  run.answer.mockRejectedValue(new Error('offline'))
  // 'anna' finds 'Anna' in spite of the small letter. It comes twice to show that a repeated try
  // reaches the same contact.
  for (const value of ['Ann', 'anna', 'anna']) {
    fireEvent.input(screen.getByTestId('subject-form.label'), { target: { value } })
    await tap('确定')
  }
  expect(update.mock.calls.map(([id]) => id)).toEqual(['friend', 'friend'])
  // Each body is laid over the friend and must change nothing. A sent label 'anna' or a relation
  // other than 'lover' would show up as a difference.
  for (const [, body] of update.mock.calls) expect({ ...friend, ...withoutGaps(body) }).toEqual(friend)
})

/** An empty name, like a missing field, leaves what is on record. */
const withoutGaps = (body: SubjectBody) =>
  Object.fromEntries(Object.entries(body).filter(([, value]) => value !== undefined && value !== ''))

test('a form for want of a birth asks before it replaces one that another phone has saved since', async () => {
  // Read again at each load, so assigning to it later plays the part of another device changing
  // the record.
  let self: Subject | null = { ...onRecord, birthYear: 1990 }
  const { saveSelf, run, tap } = openForm({ forSelf: true }, async () => ({ self }))
  await tap('确定')
  expect(screen.getByText(QUESTION)).toBeTruthy()
  // This form knows whom it is about.
  expect(screen.queryByText(/换个称呼/)).toBeNull()
  await tap('再想想')
  expect(saveSelf).not.toHaveBeenCalled()
  // With the record gone, the next save goes through without a question, but the ritual doesn't
  // hear of it.
  self = null
  run.answer.mockRejectedValueOnce(new Error('offline'))
  await tap('确定')
  // The record now holds the birth which that save sent. Changing the gender and saving again must
  // not bring up the question.
  self = onRecord
  await tap('女')
  await tap('确定')
  expect(saveSelf.mock.calls.map(([{ gender }]) => gender)).toEqual(['male', 'female'])
})

test('a birth that the form began with is changed at once', async () => {
  // The subject's id is known from the start, so the form updates it directly and never looks up
  // the profile.
  const { getProfile, update, tap } = openForm({ subjectId: 'me', forSelf: true }, async () => ({}))
  await tap('确定')
  expect(update).toHaveBeenCalledOnce()
  expect(getProfile).not.toHaveBeenCalled()
})

// The contact has the same name as the pending person. Only the first case has a complete birth
// that differs, 9 o'clock against 8, and so only that one asks.
test.each([
  { name: 'with another birth', changes: { birthHour: 9 }, asks: true },
  { name: 'with the same birth', changes: {}, asks: false },
  { name: 'without a birth', changes: { birthYear: undefined }, asks: false },
])('somebody new who has been put on record meanwhile, $name, is found there', async ({ changes, asks }) => {
  const create = vi.spyOn(quietApiClient, 'createContactSubject')
  const father = { ...onRecord, ...changes, id: 'father', kind: 'contact', label: '爸爸' } as Subject
  const { update, run, tap } = openForm({ pendingLabel: '爸爸' }, async () => ({ contacts: [father] }))
  await tap('确定')
  if (asks) {
    expect(update).not.toHaveBeenCalled()
    expect(screen.queryByText(/换个称呼/)).toBeNull()
    await tap('更新 TA')
  }
  // The empty label leaves the name on record alone. The update goes to the contact that was
  // found, and the ritual gets that id.
  expect(update.mock.calls).toMatchObject([['father', { ...BIRTH, label: '' }]])
  expect(run.answer.mock.calls).toMatchObject([[{}, { subjectId: 'father' }]])
  expect(create).not.toHaveBeenCalled()
})

test.each([
  { name: 'a new person', pendingLabel: 'anna' },
  { name: 'one whose name may mean the user', pendingLabel: '本人' },
])(
  '$name is saved once without a question, however often the ritual doesn’t hear of it',
  async ({ pendingLabel }) => {
    // 'Anna' differs from the pending 'anna' in its first letter, and a new contact is expected
    // all the same.
    const contacts: Subject[] = [{ ...onRecord, id: 'friend', kind: 'contact', label: 'Anna' }]
    const create = vi.spyOn(quietApiClient, 'createContactSubject').mockImplementation(async body => {
      const added = { ...body, id: 'new', kind: 'contact' } as Subject
      // Puts the new person among the records, as a server would, so the second try could find
      // them there.
      contacts.push(added)
      return added
    })
    const { saveSelf, update, run, tap } = openForm({ pendingLabel }, async () => ({
      self: { ...onRecord, birthYear: 1990 },
      contacts,
    }))
    // The first save succeeds but its answer is lost, which leaves the form open for a second try.
    run.answer.mockRejectedValueOnce(new Error('offline'))
    await tap('确定')
    await tap('女')
    await tap('确定')
    // One creation with the first gender, then one update of 'new' with the second: the retry must
    // not create the person again.
    expect(create.mock.calls).toMatchObject([[{ label: pendingLabel, gender: 'male' }]])
    expect(update.mock.calls).toMatchObject([['new', { gender: 'female' }]])
    expect(run.answer).toHaveBeenCalledTimes(2)
    // Though 本人 may mean the user, their own differing record of 1990 stays untouched.
    expect(saveSelf).not.toHaveBeenCalled()
  },
)

test('somebody new is put on record, though nobody can say who is there already', async () => {
  const create = vi
    .spyOn(quietApiClient, 'createContactSubject')
    .mockResolvedValue({ ...onRecord, id: 'new' } as Subject)
  // Unlike the user's own birth, a new contact replaces nothing, so a failed lookup doesn't stop
  // the save.
  const { run, tap } = openForm({ pendingLabel: '爸爸' }, () => Promise.reject(new Error('offline')))
  await tap('确定')
  expect(create).toHaveBeenCalledOnce()
  expect(run.answer.mock.calls).toMatchObject([[{}, { subjectId: 'new' }]])
})

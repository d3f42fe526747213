/*
 * Runs createSubjectSaving against a fake server and checks one ordered log. Saves, accepted
 * answers and toasts all land there, so a single toEqual proves both what was sent and that saving
 * came before answering. The table covers how a target and a typed label choose between update,
 * self and new contact. The later tests cover a retry after a lost answer, then the wording of
 * refusals.
 */
import { expect, test } from 'vitest'
import { HttpError } from '@/shared/HttpError.ts'
import type { Subject, SubjectBody } from '@/shared/Subject.ts'
import { createSubjectSaving } from './createSubjectSaving.ts'

/**
 * The relation is filled in here so that the rows for the user can show it being dropped: they
 * expect undefined, not 'kin'.
 */
const birth = (label?: string): SubjectBody => ({
  label,
  birthYear: 1990,
  birthMonth: 5,
  birthDay: 12,
  birthHour: 8,
  birthMinute: 30,
  calendar: 'solar',
  gender: 'female',
  relation: 'kin',
})
/**
 * With no id and not the user, the plan hangs on pendingLabel or a typed label alone.
 */
const nobody = { subjectId: '', forSelf: false }
const conflict = new HttpError('http', 'taken', { status: 409 })

/** A form of a ritual. What the user sees, and what reaches the server, ends up in `log`. */
function openForm({ ownContacts = new Map<string, string>(), createFails = null as Error | null } = {}) {
  const log: unknown[] = []
  // An object rather than a flag, so that a test can switch it after the form exists; answer reads
  // it at each call.
  const server = { losesAnswer: false }
  const saving = createSubjectSaving({
    ownContacts,
    async update(id, { label }) {
      log.push(['update', id, label])
    },
    async upsertSelf({ label, relation }) {
      log.push(['self', label, relation])
      return { id: 'me' } as Subject
    },
    async createContact({ label }) {
      // Throws before logging, so a refused creation leaves only its toast in the log.
      if (createFails) throw createFails
      log.push(['create', label])
      return { id: `id-${label}` } as Subject
    },
    async answer(result) {
      // The save is already logged by now: the person is on record although the step hasn't moved
      // on.
      if (server.losesAnswer) throw new Error()
      log.push(result)
    },
    toast: text => log.push(text),
  })
  return { ...saving, log, server }
}

// The last row types a blank, which trims to nothing: the plan is 'invalid', save throws, and the
// general toast is all that remains.
test.each([
  {
    name: 'somebody on record',
    target: { subjectId: 's1', forSelf: false },
    label: '妈',
    log: [['update', 's1', '妈'], { subjectId: 's1' }],
  },
  {
    name: 'the user',
    target: { subjectId: '', forSelf: true },
    label: '林见山',
    log: [['self', '林见山', undefined], { subjectId: 'me' }],
  },
  {
    name: 'a name from the chat',
    target: { ...nobody, pendingLabel: ' 阿宁 ' },
    label: '',
    log: [['create', '阿宁'], { subjectId: 'id-阿宁' }],
  },
  {
    name: 'a name from the form',
    target: { ...nobody, needsLabel: true },
    label: '阿宁',
    log: [['create', '阿宁'], { subjectId: 'id-阿宁' }],
  },
  {
    name: 'the user, who keeps their name',
    target: { ...nobody, needsLabel: true },
    label: '我自己',
    log: [['self', '', undefined], { subjectId: 'me' }],
  },
  {
    name: 'the user, who is on record without a birth',
    target: { subjectId: 'me', forSelf: true },
    label: '我',
    log: [['update', 'me', ''], { subjectId: 'me' }],
  },
  { name: 'nobody', target: { ...nobody, needsLabel: true }, label: ' ', log: ['保存失败，请重试'] },
])('a birth for $name', async ({ target, label, log }) => {
  const form = openForm()
  await form.saveBirthThenAdvance(target, birth(label))
  expect(form.log).toEqual(log)
})

test('after a lost answer the next try is about the same person', async () => {
  const ownContacts = new Map<string, string>()
  const form = openForm({ ownContacts })
  form.server.losesAnswer = true
  await form.addContactThenPick(birth('妈妈'))
  await form.addContactThenPick(birth('母亲'))
  expect(form.log).toEqual([
    ['create', '妈妈'],
    '已记下，但推进失败，请重试',
    ['update', 'id-妈妈', '母亲'],
    '已记下，但推进失败，请重试',
  ])
  // The form was closed in between.
  const again = openForm({ ownContacts })
  // This form has no saved id of its own. It finds id-妈妈 under 母亲 in the shared map, because the
  // second try entered the new name there too, and so updates instead of creating a double.
  await again.addContactThenPick(birth('母亲'))
  expect(again.log).toEqual([
    ['update', 'id-妈妈', '母亲'],
    { subjectId: 'id-妈妈', isSelf: false, hasBirth: true, isNew: true, subjectLabel: '母亲' },
  ])
})

test('a name that is taken is told in the words of its form', async () => {
  const refused = async (
    save: (form: ReturnType<typeof openForm>) => Promise<unknown>,
    createFails: Error = conflict,
  ) => {
    const form = openForm({ createFails })
    await save(form)
    return form.log
  }
  expect(
    await refused(form => form.saveBirthThenAdvance({ ...nobody, needsLabel: true }, birth('阿宁'))),
  ).toEqual(['「阿宁」已有档案，换个称呼再试'])
  expect(await refused(form => form.addContactThenPick(birth('阿宁')))).toEqual([
    '「阿宁」已有档案，请从选人页选择',
  ])
  // Status 400 isn't a taken name, and the message that came with the code wins over the general
  // words.
  const tooYoung = new HttpError('http', '', {
    status: 400,
    body: { code: 'PROFILE_MINOR_BLOCKED', message: '太小' },
  })
  const named = { ...nobody, name: '阿宁', pendingLabel: '阿宁' }
  expect(await refused(form => form.saveNameThenAdvance(named, birth()), tooYoung)).toEqual(['太小'])
  // A blank name stops before any save; otherwise the conflict would have put its own words in the
  // log.
  expect(await refused(form => form.saveNameThenAdvance({ ...named, name: ' ' }, birth()))).toEqual([
    '请先填名字',
  ])
})

/*
 * Keeps the people of an account: its own person in `account.self` and the others in
 * `account.contacts`. Both paths build a whole new record from the body with `subjectFrom`, mark
 * outdated reports as superseded, and then put the record in place. The fixed self route is
 * registered before `/:id`, which would otherwise match it and search the contacts in vain.
 */
import { type Context, Hono } from 'hono'
import { sameBirthValue } from '@/shared/birth/BirthValue.ts'
import { isUnder14, isValidBirthDate, MINOR_BLOCKED_TEXT } from '@/shared/birth/birthDate.ts'
import { clock } from '@/shared/clock.ts'
import { textOf } from '@/shared/looseFields.ts'
import { RELATION_KINDS, type Subject } from '@/shared/Subject.ts'
import { isOneOf } from '@/shared/values.ts'
import type { Account } from '../core/Account.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { type Body, readBody } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { nowTime } from '../core/sampleTime.ts'
import { SELF_ID } from '../samples/people.ts'

export const subjectRoutes = new Hono<BackendEnv>()
  .get('/self', c => c.json<Answer<'getSelfSubject'>>(selfOf(c.get('account'))))
  .put('/self', saveSelf)
  .get('/', c => c.json<Answer<'listContactSubjects'>>(contactsOf(c.get('account'))))
  .post('/', async c => {
    const account = c.get('account')
    const id = `subject-${Math.random().toString(36).slice(2, 10)}`
    const subject = subjectFrom(await readBody(c), { id, kind: 'contact' }, null)
    refuseTakenLabel(account, subject)
    account.contacts.push(subject)
    return c.json<Answer<'createContactSubject'>>(subject)
  })
  .put(`/${SELF_ID}`, saveSelf)
  .put('/:id', async c => {
    const account = c.get('account')
    const index = account.contacts.findIndex(one => one.id === c.req.param('id'))
    // For an unknown id the index is -1, which yields undefined here and leads to the 404.
    const before = account.contacts[index]
    if (!before) throw unknownSubject()
    const subject = subjectFrom(await readBody(c), { id: before.id, kind: 'contact' }, before)
    refuseTakenLabel(account, subject)
    // This comes after both checks, so a refused change leaves the reports as they were.
    supersedeBirthReports(account, before, subject)
    account.contacts[index] = subject
    return c.json<Answer<'updateSubject'>>(withReportCount(account, subject))
  })
  .delete('/:id', c => {
    const account = c.get('account')
    const id = c.req.param('id')
    if (!account.contacts.some(one => one.id === id)) throw unknownSubject()
    account.contacts = account.contacts.filter(one => one.id !== id)
    // The reports go with the person, as they are tied to the contact by `subjectId`.
    account.reports = account.reports.filter(one => one.subjectId !== id)
    return c.body(null, 204)
  })

/**
 * The count is worked out for each reply and not stored on the person. Superseded reports count
 * too, since just the subject is compared.
 */
export const withReportCount = ({ reports }: Account, person: Subject): Subject => ({
  ...person,
  reportCount: reports.filter(one => one.subjectId === person.id).length,
})

export const selfOf = (account: Account) => account.self && withReportCount(account, account.self)

export const contactsOf = (account: Account): Subject[] =>
  account.contacts.map(person => withReportCount(account, person))

async function saveSelf(c: Context<BackendEnv>) {
  const account = c.get('account')
  const self = subjectFrom(await readBody(c), { id: SELF_ID, kind: 'self' }, account.self)
  // The label is still empty here if neither the body nor the earlier record had one.
  self.label ||= account.displayName
  replaceSelf(account, self)
  return c.json<Answer<'upsertSelfSubject'>>(withReportCount(account, self))
}

/**
 * Reports are compared against the old person first. Once `account.self` is replaced, there would
 * be no difference left to find.
 */
export function replaceSelf(account: Account, self: Subject) {
  supersedeBirthReports(account, account.self, self)
  account.self = self
}

const unknownSubject = () => refusal(404, 'PROFILE_SUBJECT_NOT_FOUND', '没有找到这个人')

/** Another birth or gender makes another chart. */
function supersedeBirthReports(account: Account, before: Subject | null, after: Subject) {
  // The same numbers name another day in the other calendar. With no earlier person nothing counts
  // as the same, so any `bazi` reports under this id are superseded.
  const isSame = before && sameBirthValue(before, after) && before.calendar === after.calendar
  if (isSame && before.gender === after.gender) return
  for (const report of account.reports)
    if (report.subjectId === after.id && report.reportType === 'bazi') report.status = 'superseded'
}

/**
 * A contact may keep its own label on an update, because its own id is passed over.
 */
function refuseTakenLabel(account: Account, subject: Subject) {
  if (account.contacts.some(one => one.id !== subject.id && one.label === subject.label))
    throw refusal(409, 'PROFILE_CONTACT_LABEL_TAKEN', '这个称呼已经用过了，换一个吧')
}

/**
 * Builds the record anew instead of merging. Just the label, the relation and the guardian's
 * consent fall back to `before`; a missing calendar or gender becomes solar or male, so an update
 * has to send them again.
 */
function subjectFrom(body: Body, base: Pick<Subject, 'id' | 'kind'>, before: Subject | null): Subject {
  const number = (field: string) => {
    const value = body[field]
    // Numeric strings such as "1990" and fractions are refused along with missing fields.
    if (typeof value !== 'number' || !Number.isInteger(value))
      throw refusal(400, 'INVALID_BODY', '出生信息不完整')
    return value
  }
  const relation = isOneOf(RELATION_KINDS, body.relation) ? body.relation : before?.relation
  const subject: Subject = {
    ...base,
    label: textOf(body.label).trim() || (before?.label ?? ''),
    calendar: body.calendar === 'lunar' ? 'lunar' : 'solar',
    gender: body.gender === 'female' ? 'female' : 'male',
    ...(relation && { relation }),
    birthYear: number('birthYear'),
    birthMonth: number('birthMonth'),
    birthDay: number('birthDay'),
    birthHour: number('birthHour'),
    birthMinute: typeof body.birthMinute === 'number' ? body.birthMinute : null,
  }
  if (!isValidBirthDate(subject, subject.calendar))
    throw refusal(400, 'PROFILE_LUNAR_INVALID', '这个日期不存在，请核对月份与日子')
  // A person of 14 or over gets no `isMinor` or consent time, even if the earlier record had them.
  return isUnder14(subject, clock.now(), subject.calendar) ? guarded(subject, body, before) : subject
}

function guarded(subject: Subject, body: Body, before: Subject | null): Subject {
  // New consent is stamped with the present time; without it an earlier consent still holds.
  const guardianConsentAt = body.guardianConsent === true ? nowTime() : before?.guardianConsentAt
  // Consent helps for contacts alone: an account's own person under 14 is refused in any case.
  if (subject.kind === 'self' || !guardianConsentAt)
    throw refusal(400, 'PROFILE_MINOR_BLOCKED', MINOR_BLOCKED_TEXT)
  return { ...subject, isMinor: true, guardianConsentAt }
}

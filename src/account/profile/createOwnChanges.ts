import type { SubjectBody } from '@/shared/Subject.ts'

/** Fields that only mean something together. */
const PARTS = [
  ['label'],
  ['gender'],
  ['relation'],
  ['calendar', 'birthYear', 'birthMonth', 'birthDay'],
  ['birthHour', 'birthMinute'],
] as const

/** For one form, for as long as it is open. */
export function createOwnChanges() {
  /** It may be on record, though the answer got lost: what is put back then is a change, too. */
  const sent: SubjectBody[] = []

  /**
   * What the user has changed since the form opened, on top of what is on record now. The rest of the form may be older
   * than that: somebody has put it right elsewhere.
   */
  return function withOwnChanges(
    onRecord: Partial<SubjectBody>,
    edited: SubjectBody,
    opened: SubjectBody,
  ): SubjectBody {
    const before = [opened, ...sent]
    sent.push(edited)
    const untouched = PARTS.filter(part =>
      part.every(
        field => onRecord[field] !== undefined && before.every(body => body[field] === edited[field]),
      ),
    )
    return { ...edited, ...Object.fromEntries(untouched.flat().map(field => [field, onRecord[field]])) }
  }
}

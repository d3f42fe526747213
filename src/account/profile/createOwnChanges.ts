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
    const untouched = PARTS.filter(part => {
      const isOnRecord = (body: SubjectBody) => part.every(field => body[field] === onRecord[field])
      const isAsOpened = part.every(field => edited[field] === opened[field] && onRecord[field] !== undefined)
      // What the form itself has stored, though the answer got lost, may be put back.
      return isAsOpened && !sent.some(isOnRecord)
    })
    sent.push(edited)
    return { ...edited, ...Object.fromEntries(untouched.flat().map(field => [field, onRecord[field]])) }
  }
}

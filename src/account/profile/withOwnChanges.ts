import type { SubjectBody } from '@/shared/Subject.ts'

/** Fields that only mean something together. */
const PARTS = [
  ['label'],
  ['gender'],
  ['relation'],
  ['calendar', 'birthYear', 'birthMonth', 'birthDay'],
  ['birthHour', 'birthMinute'],
] as const

/**
 * What the user has changed since the form opened, on top of what is on record now. The rest of the form may be older
 * than that: somebody has put it right elsewhere.
 */
export function withOwnChanges(
  onRecord: Partial<SubjectBody>,
  edited: SubjectBody,
  opened: SubjectBody,
): SubjectBody {
  const untouched = PARTS.filter(part =>
    part.every(field => edited[field] === opened[field] && onRecord[field] !== undefined),
  )
  return { ...edited, ...Object.fromEntries(untouched.flat().map(field => [field, onRecord[field]])) }
}

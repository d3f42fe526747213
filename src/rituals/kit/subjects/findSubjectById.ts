/*
 * Finds a person by id, the user before the contacts; undefined if nobody matches.
 */
import type { Subject } from '@/shared/Subject.ts'

export function findSubjectById(
  id: string,
  self: Subject | null | undefined,
  contacts: readonly Subject[] | undefined,
): Subject | undefined {
  return self?.id === id ? self : contacts?.find(contact => contact.id === id)
}

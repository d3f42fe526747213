import { isSelfLabel } from '@/shared/birth/subjectLabels.ts'
import type { Subject } from '@/shared/Subject.ts'

export interface SubjectOnRecord {
  kind: 'self' | 'contact'
  label: string
  target: { subjectId: string; forSelf: boolean }
}

/** Whose birth data a form would replace under this name. */
export function findSubjectOnRecord(
  label: string,
  self: Subject | null | undefined,
  contacts: readonly Subject[] = [],
): SubjectOnRecord | null {
  if (isSelfLabel(label)) {
    return self ? { kind: 'self', label, target: { subjectId: '', forSelf: true } } : null
  }
  const wanted = label.toLowerCase()
  const contact = contacts.find(one => one.label.trim().toLowerCase() === wanted)
  return contact
    ? { kind: 'contact', label: contact.label, target: { subjectId: contact.id, forSelf: false } }
    : null
}

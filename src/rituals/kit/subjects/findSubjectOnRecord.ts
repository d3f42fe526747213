import { isSelfLabel } from '@/shared/birth/subjectLabels.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject } from '@/shared/Subject.ts'

export interface SubjectOnRecord {
  kind: 'self' | 'contact'
  subject: Subject
  target: { subjectId: string; forSelf: boolean }
}

/** Whose birth data a form would replace under this name. */
export function findSubjectOnRecord(
  label: string,
  { self, contacts }: Pick<ProfileOverview, 'self' | 'contacts'>,
): SubjectOnRecord | null {
  if (isSelfLabel(label)) {
    return self ? { kind: 'self', subject: self, target: { subjectId: '', forSelf: true } } : null
  }
  const wanted = label.toLowerCase()
  const contact = contacts.find(one => one.label.trim().toLowerCase() === wanted)
  return contact
    ? { kind: 'contact', subject: contact, target: { subjectId: contact.id, forSelf: false } }
    : null
}

import { hasBirth } from '@/shared/birth/BirthValue.ts'
import { isSelfLabel } from '@/shared/birth/subjectLabels.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject } from '@/shared/Subject.ts'

type People = Pick<ProfileOverview, 'self' | 'contacts'>

export interface SubjectOnRecord {
  kind: Subject['kind']
  subject: Subject
  target: { subjectId: string; forSelf: boolean }
}

/** Whose birth data a form would replace under this name. */
export function findSubjectOnRecord(label: string, people: People): SubjectOnRecord | null {
  if (isSelfLabel(label)) return findBirthOnRecord({ subjectId: '', forSelf: true }, people)
  const wanted = label.toLowerCase()
  const contact = people.contacts.find(one => one.label.trim().toLowerCase() === wanted)
  return contact
    ? { kind: 'contact', subject: contact, target: { subjectId: contact.id, forSelf: false } }
    : null
}

/** Whose birth a form would replace that was opened for want of one: another phone may have saved it since. */
export function findBirthOnRecord(
  { subjectId, forSelf }: SubjectOnRecord['target'],
  { self, contacts }: People,
): SubjectOnRecord | null {
  const subject = forSelf ? self : contacts.find(({ id }) => id === subjectId)
  if (!subject || !hasBirth(subject)) return null
  return { kind: forSelf ? 'self' : 'contact', subject, target: { subjectId, forSelf } }
}

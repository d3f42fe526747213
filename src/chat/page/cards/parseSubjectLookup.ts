/*
 * Reads the answer of a subject look-up into one person, a choice of several, or null when it
 * holds neither. An error is judged before any id, and an artifact id goes before a subject id.
 */
import { isText } from '@/shared/isText.ts'
import { asPlainObject } from '@/shared/values.ts'

export interface SubjectCandidate {
  id: string
  label: string
}

/** Whom the master found for a name: one person, or several to choose from. */
export type SubjectLookup =
  | { kind: 'ok'; artifactId: string; label?: string }
  | { kind: 'ok'; subjectId: string; label?: string }
  | { kind: 'ambiguous'; candidates: SubjectCandidate[] }

export function parseSubjectLookup(payload: unknown): SubjectLookup | null {
  const found = asPlainObject(payload)
  if (!found) return null
  const { error, artifactId, subjectId, subjectLabel, label, candidates, subjects } = found
  if (typeof error === 'string') {
    const choice =
      error === 'ambiguous' ? parseSubjectCandidates([candidates, subjects].find(Array.isArray)) : []
    // Only 'ambiguous' can yield a choice. Other errors, and an ambiguous one without a usable
    // candidate, end as null even if an id stands beside them.
    return choice.length > 0 ? { kind: 'ambiguous', candidates: choice } : null
  }
  if (typeof artifactId === 'string') return { kind: 'ok', artifactId, ...labelled(subjectLabel) }
  if (typeof subjectId === 'string') return { kind: 'ok', subjectId, ...labelled(label) }
  return null
}

const labelled = (label: unknown) => (typeof label === 'string' ? { label } : {})

function parseSubjectCandidates(list: unknown): SubjectCandidate[] {
  if (!Array.isArray(list)) return []
  // A candidate needs both an id and a label; others are dropped without failing the list.
  return list.flatMap(entry => {
    const { id, label } = asPlainObject(entry) ?? {}
    return isText(id) && isText(label) ? { id, label } : []
  })
}

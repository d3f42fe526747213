import { isSelfLabel } from '@/shared/birth/subjectLabels.ts'
import type { SubjectBody } from '@/shared/Subject.ts'

/** Whom a form of a ritual is about. */
export interface SubjectSaveTarget {
  /** Empty for somebody who isn't on record. */
  subjectId: string
  forSelf: boolean
  /** What a new contact will be called. */
  pendingLabel?: string
  /** The form asks for the name. */
  needsLabel?: boolean
}

export type SubjectSavePlan =
  | { kind: 'update'; subjectId: string }
  | { kind: 'upsertSelf' }
  | { kind: 'createContact'; label: string }
  | { kind: 'invalid' }

export function resolveSubjectSaveTarget(
  { subjectId, forSelf, pendingLabel, needsLabel }: SubjectSaveTarget,
  body: SubjectBody,
): SubjectSavePlan {
  if (subjectId) return { kind: 'update', subjectId }
  if (forSelf) return { kind: 'upsertSelf' }
  if (pendingLabel?.trim()) return { kind: 'createContact', label: pendingLabel.trim() }
  const typedLabel = needsLabel && body.label?.trim()
  if (!typedLabel) return { kind: 'invalid' }
  return isSelfLabel(typedLabel) ? { kind: 'upsertSelf' } : { kind: 'createContact', label: typedLabel }
}

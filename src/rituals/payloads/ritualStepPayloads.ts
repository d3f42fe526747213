/*
 * Turns the raw payload of a picker, birth form or birth confirmation step into a typed request.
 * Each parser insists on a few required fields and returns null without them; optional fields of
 * the wrong type are left out or get a plain default. The picker hands its list to the candidate
 * parser, and the confirmation filters earlier reports through the type guard here.
 */
import { type Gender, isGender } from '@/shared/Subject.ts'
import { asPlainObject, isPlainObject, type PlainObject } from '@/shared/values.ts'
import { parseRitualCandidates } from './ritualCandidates.ts'

// What the steps bring along; a payload that doesn't hold what its step needs reads as null.

export const parseSubjectPickerPayload = (payload: PlainObject) =>
  Array.isArray(payload.candidates) ? { candidates: parseRitualCandidates(payload) } : null

export interface BirthFormRequest {
  /**
   * May be empty, for a person who has no record yet.
   */
  subjectId: string
  subjectLabel: string
  forSelf: boolean
  pendingLabel?: string
  /**
   * Known only to be an object; its fields are unchecked here.
   */
  prefill?: PlainObject
  pendingGender?: Gender
  needsLabel?: true
}

export function parseCollectBirthPayload(payload: PlainObject): BirthFormRequest | null {
  const { subjectId, subjectLabel, pendingLabel, pendingGender } = payload
  // Only the type is checked. An empty id or label passes, so a form for somebody new isn't
  // rejected.
  if (typeof subjectId !== 'string' || typeof subjectLabel !== 'string') return null
  const prefill = asPlainObject(payload.prefill)
  return {
    subjectId,
    subjectLabel,
    forSelf: payload.forSelf === true,
    ...(typeof pendingLabel === 'string' && pendingLabel && { pendingLabel }),
    ...(prefill && { prefill }),
    ...(isGender(pendingGender) && { pendingGender }),
    ...(payload.needsLabel === true && { needsLabel: true }),
  }
}

/** A report that the subject already has. */
export type ExistingDeliverable = PlainObject & { artifactId: string; subjectId: string; locked?: boolean }

/**
 * Both ids must be non-empty texts, and locked must be absent or a boolean. A value like 'no' for
 * locked rejects the whole report instead of being read as open or closed.
 */
export function isExistingDeliverable(value: unknown): value is ExistingDeliverable {
  if (!isPlainObject(value)) return false
  const { artifactId, subjectId, locked } = value
  const hasIds = [artifactId, subjectId].every(id => typeof id === 'string' && id !== '')
  return hasIds && (locked === undefined || typeof locked === 'boolean')
}

export interface BirthConfirmRequest {
  subjectId: string
  subjectLabel: string
  birthSummary: string
  canSwitchSubject: boolean
  /**
   * Absent when no report passed the check, so it is never an empty list.
   */
  existingDeliverables?: ExistingDeliverable[]
  existingDeliverable?: ExistingDeliverable
}

/**
 * The id and the summary are required. A missing label becomes an empty text, and switching the
 * subject is offered only on an explicit true.
 */
export function parseConfirmBirthPayload(payload: PlainObject): BirthConfirmRequest | null {
  const { subjectId, subjectLabel, birthSummary, existingDeliverable } = payload
  if (typeof subjectId !== 'string' || typeof birthSummary !== 'string') return null
  // A list wins over the single report, even when it is empty. Without a list the single one is
  // wrapped, and if that is missing too, the guard removes the undefined from the array.
  const listed = Array.isArray(payload.existingDeliverables)
    ? payload.existingDeliverables
    : [existingDeliverable]
  const existingDeliverables = listed.filter(isExistingDeliverable)
  return {
    subjectId,
    subjectLabel: typeof subjectLabel === 'string' ? subjectLabel : '',
    birthSummary,
    canSwitchSubject: payload.canSwitchSubject === true,
    ...(existingDeliverables.length > 0 && { existingDeliverables }),
    ...(isExistingDeliverable(existingDeliverable) && { existingDeliverable }),
  }
}

/*
 * Turns the unchecked payload of the confirm step into a view, or into null when the id, the label
 * or the birth summary is missing or blank.
 */
import { isNonBlankString, isPlainObject } from '@/shared/values.ts'
import { type ExistingDeliverable, isExistingDeliverable } from './ritualStepPayloads.ts'

/** What the name ritual asks to confirm before it casts. */
export interface CemingConfirmView {
  subjectId: string
  subjectLabel: string
  birthSummary: string
  name: string
  /** Earlier reports of this name, offered for reuse. */
  existingReports: ExistingDeliverable[]
  hasExisting: boolean
}

export function parseCemingConfirm(payload: unknown): CemingConfirmView | null {
  if (!isPlainObject(payload)) return null
  const { subjectId, subjectLabel, birthSummary, namePrefill, existingDeliverables } = payload
  if (!isNonBlankString(subjectId) || !isNonBlankString(subjectLabel) || !isNonBlankString(birthSummary))
    return null
  // Entries that don't pass are dropped one by one: of two with one malformed, one is left and
  // `hasExisting` is true. A missing name gives an empty one, not null.
  const existingReports = Array.isArray(existingDeliverables)
    ? existingDeliverables.filter(isExistingDeliverable)
    : []
  return {
    subjectId,
    subjectLabel,
    birthSummary,
    name: isNonBlankString(namePrefill) ? namePrefill : '',
    existingReports,
    hasExisting: existingReports.length > 0,
  }
}

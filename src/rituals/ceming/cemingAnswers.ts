/*
 * Builds the plain objects that answer the steps of the name ritual, from picking a subject to
 * confirming, reusing or editing. Nothing is sent here: the callers get the object and pass it on.
 */
import { textOf } from '@/shared/looseFields.ts'
import type { CemingCandidate } from '../payloads/ritualCandidates.ts'
import type { ExistingDeliverable } from '../payloads/ritualStepPayloads.ts'

/** What the name ritual posts back for its steps. */
export const cemingPickAnswer = ({ id, hasBirth, hasName, kind }: CemingCandidate) => ({
  subjectId: id,
  hasNameBirth: hasBirth && hasName,
  isNew: false,
  isSelf: kind === 'self',
})

export const cemingNewPersonAnswer = () => ({
  subjectId: '',
  hasNameBirth: false,
  isNew: false,
  isSelf: false,
})

export const cemingConfirmAnswer = (subjectId: string, name: string) => ({
  confirmed: true,
  subjectId,
  name,
  reuse: false,
})

/**
 * Reuse is a confirmation that also names the finished work. An empty reportId is left out
 * altogether, since spreading an empty string adds no key.
 */
export function cemingReuseAnswer(subjectId: string, name: string, report: ExistingDeliverable) {
  const reportId = textOf(report.reportId)
  return {
    confirmed: true,
    subjectId,
    name,
    reuse: true,
    artifactId: report.artifactId,
    ...(reportId && { reportId }),
  }
}

export const cemingEditAnswer = (subjectId: string) => ({ edited: true, subjectId })

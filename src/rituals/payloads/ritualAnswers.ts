/*
 * Builds the plain objects that answer a ritual step or store its progress. Most of these
 * functions only fix the field names, so a screen doesn't spell them out itself. Optional fields
 * are left out rather than sent as undefined or false. The two progress records at the end hold a
 * state to resume from, not a final answer.
 */
import {
  type EntryPhase,
  INITIAL_INVALID_STATE,
  type InvalidState,
  type TossedLine,
} from '@/chat/engine/ritual/ritualCollected.ts'
import type { RitualCandidate } from './ritualCandidates.ts'

// The records that the client posts back for a step of a ritual.

export const pickedSubjectAnswer = ({ id, kind, hasBirth, label }: RitualCandidate) => ({
  subjectId: id,
  isSelf: kind === 'self',
  hasBirth,
  isNew: false,
  subjectLabel: label,
})

/**
 * A person just added is never the user, and hasBirth is set to true without a check, so call this
 * only once the birth is saved. An empty label drops subjectLabel altogether.
 */
export const newSubjectAnswer = (subjectId: string, label?: string) => ({
  subjectId,
  isSelf: false,
  hasBirth: true,
  isNew: true,
  ...(label && { subjectLabel: label }),
})

export const subjectIdAnswer = (subjectId: string) => ({ subjectId })

interface ConfirmBirthOptions {
  reuse?: boolean
  artifactId?: string
  reportId?: string
  forceRegenerate?: boolean
}

/**
 * The flags are sent only when exactly true and the ids only when not empty. With { reuse: false,
 * artifactId: 'a' } the result holds confirmed, subjectId and artifactId, but no reuse.
 */
export const confirmBirthAnswer = (subjectId: string, options: ConfirmBirthOptions = {}) => ({
  confirmed: true,
  subjectId,
  ...(options.reuse === true && { reuse: true }),
  ...(options.artifactId && { artifactId: options.artifactId }),
  ...(options.reportId && { reportId: options.reportId }),
  ...(options.forceRegenerate === true && { forceRegenerate: true }),
})

/**
 * Unlike the confirmation, this record and the next carry no confirmed field; edited or
 * switchSubject tells them apart.
 */
export const editedBirthAnswer = (subjectId: string) => ({ edited: true, subjectId })
export const switchSubjectAnswer = (subjectId: string) => ({ switchSubject: true, subjectId })
export const questionAnswer = (question: string) => ({ question })
export const linesAnswer = (lines: readonly TossedLine[]) => ({ lines })
export const shiAnswer = (shiNum: number) => ({ shiNum })
export const dongAnswer = (dongNum: number) => ({ dongNum })

/** Progress is stored with the step, which stays open: it lets the user go on after leaving. */
export const shakeProgress = (
  tossedLines: readonly TossedLine[],
  { invalid, stage }: InvalidState = INITIAL_INVALID_STATE,
) => ({ tossedLines, invalidStreak: invalid, invalidStage: stage })

/**
 * The phase is kept along with the text, so that the ceremony can reopen at the same point with
 * the same words.
 */
export const captureQuestionProgress = (entryPhase: EntryPhase, question: string) => ({
  entryPhase,
  question,
})

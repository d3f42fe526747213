import { asPlainObject, isNonBlankString, isOneOf, type PlainObject } from '@/shared/values.ts'

/** What the steps so far have gathered, read from a snapshot's `collected`. */
export interface PickedSubject {
  isSelf: boolean
  subjectId?: string
  subjectLabel?: string
  hasBirth?: boolean
  isNew?: boolean
}

export function pickedSubjectFromCollected(collected: PlainObject): PickedSubject {
  const picked = asPlainObject(collected.pick_subject)
  if (!picked) return { isSelf: false }
  const { subjectId, subjectLabel, hasBirth, isNew } = picked
  return {
    isSelf: picked.isSelf === true,
    ...(typeof subjectId === 'string' && { subjectId }),
    ...(typeof subjectLabel === 'string' && { subjectLabel }),
    ...(typeof hasBirth === 'boolean' && { hasBirth }),
    ...(typeof isNew === 'boolean' && { isNew }),
  }
}

/** How the master addresses the subject: users who call themselves "me" aren't addressed by that word. */
export function subjectDisplayName(label: string | undefined, isSelf: boolean): string | undefined {
  const name = label?.trim()
  if (!name || (isSelf && ['我', '自己', '我自己', '本人', '你自己'].includes(name))) return undefined
  return name
}

export function capturedQuestion(collected: PlainObject): string | undefined {
  const question = asPlainObject(collected.capture_question)?.question
  return isNonBlankString(question) ? question.trim() : undefined
}

/** The two stages of the hexagram's entry ceremony. */
export const ENTRY_PHASES = ['minggua', 'qigua'] as const
export type EntryPhase = (typeof ENTRY_PHASES)[number]

export function entryCeremonyOf(collected: PlainObject): { phase: EntryPhase; question?: string } | null {
  const phase = asPlainObject(collected.capture_question)?.entryPhase
  if (!isOneOf(ENTRY_PHASES, phase)) return null
  const question = capturedQuestion(collected)
  return { phase, ...(question && { question }) }
}

/** One coin toss, from the bottom line up: 1 is a whole line. */
export type TossedLine = 0 | 1

export function resumeLinesOf(collected: PlainObject): TossedLine[] {
  const shake = asPlainObject(collected.shake)
  const lines = [shake?.tossedLines, shake?.lines].find(Array.isArray) ?? []
  return lines.filter((line: unknown): line is TossedLine => line === 0 || line === 1)
}

const INVALID_STAGES = ['none', 'calm', 'ended'] as const

/** Tosses in a row that didn't count, and how the master has answered them. */
export interface InvalidState {
  invalid: number
  stage: (typeof INVALID_STAGES)[number]
}

export const INITIAL_INVALID_STATE: InvalidState = { invalid: 0, stage: 'none' }

export function invalidStateOf(collected: PlainObject): InvalidState {
  const { invalidStreak, invalidStage } = asPlainObject(collected.shake) ?? {}
  if (!Number.isInteger(invalidStreak) || Number(invalidStreak) <= 0) return INITIAL_INVALID_STATE
  return {
    invalid: Number(invalidStreak),
    stage: isOneOf(INVALID_STAGES, invalidStage) ? invalidStage : 'none',
  }
}

export function joinQuestionParts(earlier: string, added: string): string {
  return [earlier.trim(), added.trim()].filter(Boolean).join('，')
}

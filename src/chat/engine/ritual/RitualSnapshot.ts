import { isText } from '@/shared/isText.ts'
import { REPORT_NAMES, REPORT_TYPES } from '@/shared/reports/reportTypes.ts'
import { asPlainObject, isOneOf, isPlainObject, type PlainObject } from '@/shared/values.ts'

export const RITUAL_SKILLS = REPORT_TYPES.map(type => REPORT_NAMES[type].skillId)
export type RitualSkill = (typeof RITUAL_SKILLS)[number]

export const RITUAL_STATUSES = ['active', 'completed', 'aborted'] as const
export type RitualStatus = (typeof RITUAL_STATUSES)[number]

export type RitualStep =
  | { kind: 'complete' }
  | { kind: 'compute'; stepId: string }
  | { kind: 'interactive'; stepId: string; toolId: string; payload: PlainObject }

/** A guided reading as the server sees it: where it stands and what it has gathered. */
export interface RitualSnapshot {
  runId: string
  skillId: RitualSkill
  status: RitualStatus
  /** The id of the step it stands on. */
  cursor: string
  /** Answers and progress by step id. */
  collected: PlainObject
  current: RitualStep
  /** The chat run that launched it. */
  landingRunId?: string
  /** The run that writes its report. */
  reportRunId?: string
}

export const isRitualSkill = (value: unknown): value is RitualSkill => isOneOf(RITUAL_SKILLS, value)

/** The user has given the last answer: the report comes, whoever leaves. */
export const isRitualAnswered = ({ status, cursor, current }: RitualSnapshot) =>
  status === 'completed' || (status === 'active' && (current.kind !== 'interactive' || cursor === 'submit'))

/** The user has given all answers, and the server works on by itself: it doesn't say when it is done. */
export const isRitualComputing = ({ status, current }: RitualSnapshot) =>
  status === 'active' && current.kind === 'compute'

/** As it is once the server names it no longer, after what was the last answer. What it has gathered may still play. */
export const completedRitual = (ritual: RitualSnapshot): RitualSnapshot => ({
  ...ritual,
  status: 'completed',
  current: { kind: 'complete' },
  cursor: '__done__',
})

/** The request of a run that isn't a whole snapshot is some other question to the user. */
export const parseRitualFullscreen = (request: unknown): RitualSnapshot | null =>
  asPlainObject(request)?.type === 'ritual_fullscreen' ? parseRitualSnapshot(request) : null

export function parseRitualSnapshot(value: unknown): RitualSnapshot | null {
  if (!isPlainObject(value)) return null
  const { runId, skillId, status, cursor, landingRunId, reportRunId } = value
  const current = parseRitualStep(value.current)
  if (!isText(runId) || !isText(cursor) || !current) return null
  if (!isRitualSkill(skillId) || !isOneOf(RITUAL_STATUSES, status)) return null
  return {
    runId,
    skillId,
    status,
    cursor,
    collected: asPlainObject(value.collected) ?? {},
    current,
    ...(isText(landingRunId) && { landingRunId }),
    ...(isText(reportRunId) && { reportRunId }),
  }
}

export function parseRitualStep(value: unknown): RitualStep | null {
  if (!isPlainObject(value)) return null
  const { kind, stepId, toolId } = value
  if (kind === 'complete') return { kind }
  if (typeof stepId !== 'string') return null
  if (kind === 'compute') return { kind, stepId }
  if (kind !== 'interactive' || typeof toolId !== 'string') return null
  return { kind, stepId, toolId, payload: asPlainObject(value.payload) ?? {} }
}

/** The chat runs on either side of a ritual. */
export function ritualLinkedRunIds(snapshot: RitualSnapshot | null): string[] {
  return [snapshot?.landingRunId, snapshot?.reportRunId].filter(runId => runId !== undefined)
}

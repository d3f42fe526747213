import { newClientId } from '@/shared/clientId.ts'
import { REPORT_NAMES, type ReportType } from '@/shared/reports/reportTypes.ts'
import type { Subject } from '@/shared/Subject.ts'
import type { Account } from '../core/Account.ts'
import type { Body } from '../core/readBody.ts'
import type { ReportOrder } from '../runs/reportRun.ts'
import { SELF_ID } from '../samples/people.ts'

export type RitualStep =
  | { kind: 'interactive'; stepId: string; toolId: string; payload: Body }
  | { kind: 'compute'; stepId: string }
  | { kind: 'complete' }

export interface Ritual {
  runId: string
  reportType: ReportType
  /** The words that began it. */
  text: string
  /** To be answered after the report. */
  followUpQuestion: string
  conversationId: string
  landingRunId: string
  reportRunId?: string
  status: 'active' | 'completed' | 'aborted'
  /** Answers and progress by step. */
  collected: Record<string, Body>
  /** Steps whose answer is final. */
  answered: Set<string>
  current: RitualStep
}

export interface RitualContext {
  account: Account
  ritual: Ritual
}

/** How one kind of ritual goes: which step is next, and what comes out at the end. */
export interface RitualPlan {
  /** Null when every answer is there. */
  next(context: RitualContext): RitualStep | null
  /** Puts the cast into the collected answers and says which report to write. */
  finish(context: RitualContext): ReportOrder
}

export const ask = (stepId: string, payload: Body, type?: string): RitualStep => ({
  kind: 'interactive',
  stepId,
  toolId: 'ritual.fullscreen',
  payload: type ? { type, ...payload } : payload,
})

export const createRitual = (
  place: Pick<Ritual, 'reportType' | 'text' | 'followUpQuestion' | 'conversationId' | 'landingRunId'>,
): Ritual => ({
  runId: newClientId(),
  ...place,
  status: 'active',
  collected: {},
  answered: new Set(),
  current: { kind: 'complete' },
})

export const ritualSnapshot = (ritual: Ritual) => ({
  type: 'ritual_fullscreen',
  runId: ritual.runId,
  skillId: REPORT_NAMES[ritual.reportType].skillId,
  status: ritual.status,
  cursor: ritual.current.kind === 'complete' ? '__done__' : ritual.current.stepId,
  collected: ritual.collected,
  current: ritual.current,
  landingRunId: ritual.landingRunId,
  ...(ritual.reportRunId && { reportRunId: ritual.reportRunId }),
})

/** The person whom a step's answer names. */
export function personOf({ account, ritual }: RitualContext, step: string): Subject | null {
  const id = ritual.collected[step]?.subjectId
  return [account.self, ...account.contacts].find(one => one?.id === id) ?? null
}

export const peopleOf = ({ self, contacts }: Account) => [self, ...contacts].filter(one => one !== null)

/** Parents are listed as they are called. */
export const hasOwnName = ({ relation }: Subject) => relation !== 'parent'

/** The user is always among them: some rituals begin with nobody else. */
export function candidatesOf(account: Account) {
  const known = peopleOf(account).map(person => ({
    id: person.id,
    label: person.label,
    kind: person.kind,
    hasBirth: true,
    hasName: hasOwnName(person),
    isMinor: person.isMinor === true,
  }))
  if (account.self) return known
  const self = { id: SELF_ID, label: account.displayName, kind: 'self', hasName: true, isMinor: false }
  return [{ ...self, hasBirth: false }, ...known]
}

/** Reports that already exist for a person, newest first. */
export const existingReports = ({ account, ritual }: RitualContext, subjectId: string) =>
  account.reports
    .filter(
      one => one.reportType === ritual.reportType && one.subjectId === subjectId && one.status === 'active',
    )
    .map(({ artifactId, reportId, access, generatedAt }) => ({
      artifactId,
      subjectId,
      locked: access !== 'unlocked',
      ...(reportId && { reportId }),
      generatedAt,
    }))

/** When the user has chosen an earlier report, that one is handed over again. */
export function reusedOrder({ account, ritual }: RitualContext, step: string): ReportOrder | null {
  const { reuse, artifactId } = ritual.collected[step] ?? {}
  const report = reuse === true && account.reports.find(one => one.artifactId === artifactId)
  if (!report) return null
  return { reportType: ritual.reportType, make: () => report, reused: { ritualRunId: ritual.runId } }
}

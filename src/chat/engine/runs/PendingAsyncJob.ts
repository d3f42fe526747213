import type { DeliverableKind } from '../cards/deliverables.ts'

/** A report that is being written in the background. */
export interface PendingAsyncJob {
  kind: DeliverableKind
  /** The run that asked for it. */
  runId?: string
  subjectLabel?: string
  estimatedSeconds?: number
  startedAt: number
}

export type PendingAsyncJobs = Readonly<Record<string, PendingAsyncJob>>

export const jobsOfRun = (jobs: PendingAsyncJobs, runId: string): string[] =>
  Object.keys(jobs).filter(id => jobs[id]?.runId === runId)

/** A run writes at most one report of these kinds, whatever ids its jobs have. */
const ONE_A_RUN: readonly DeliverableKind[] = ['mingshu', 'guashu']

/** The ids of the jobs that write the same report. */
export function jobsOfReport(
  jobs: PendingAsyncJobs,
  kind: DeliverableKind,
  runId: string | undefined,
): string[] {
  if (!runId || !ONE_A_RUN.includes(kind)) return []
  return jobsOfRun(jobs, runId).filter(id => jobs[id]?.kind === kind)
}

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

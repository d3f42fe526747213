/*
 * Records in `pendingAsyncJobs` that a report is on its way. Earlier entries for the same report
 * are folded into one, with the new event's label and estimate ahead of the stored ones. Events
 * that `pendingKindOf` doesn't recognise change nothing.
 */
import { pendingKindOf } from '../../cards/deliverables.ts'
import { omitKeys } from '../../omitKeys.ts'
import { jobsOfReport, type PendingAsyncJob } from '../../runs/PendingAsyncJob.ts'
import type { ChatStreamEventOf } from '../../stream/ChatStreamEvent.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'

/** A report is being written. It may be announced again, with another id or none: it stays one job. */
export function toolPendingEvent({ clock, get, patch }: ChatStoreContext) {
  return (event: ChatStreamEventOf<'tool_pending'>) => {
    const kind = pendingKindOf(event)
    if (!kind) return
    const { chat, pendingAsyncJobs: jobs } = get()
    const runId = event.runId ?? chat.activeRunId ?? undefined
    const merged = jobsOfReport(jobs, kind, runId)
    const jobId = event.id || merged[0] || `async-${clock.now()}`

    // The entry under this very id comes first, so `firstOf` prefers its values to those of the
    // merged entries.
    const known = [jobId, ...merged].flatMap(id => jobs[id] ?? [])
    const firstOf = <K extends keyof PendingAsyncJob>(field: K) =>
      known.find(job => job[field] !== undefined)?.[field]
    const subjectLabel = event.subjectLabel ?? firstOf('subjectLabel')
    const estimatedSeconds = event.estimatedSeconds ?? firstOf('estimatedSeconds')
    // A job already known by this id keeps its run before the active one is assumed, since another
    // run may be active by now.
    const jobRunId = event.runId ?? jobs[jobId]?.runId ?? runId
    const job: PendingAsyncJob = {
      kind,
      ...(jobRunId && { runId: jobRunId }),
      ...(subjectLabel && { subjectLabel }),
      ...(typeof estimatedSeconds === 'number' && { estimatedSeconds }),
      startedAt: firstOf('startedAt') ?? event.startedAt ?? clock.now(),
    }
    // The old entries go before the new one is added, as `jobId` may be among them. If
    // `async-1000` started at 1000 and is announced again as `j7`, just `j7` remains, still with
    // `startedAt` 1000.
    patch({ pendingAsyncJobs: { ...omitKeys(jobs, merged), [jobId]: job } })
  }
}

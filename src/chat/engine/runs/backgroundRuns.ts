/*
 * Holds the rules for runs that go on after their stream is lost: which ones are protected, when
 * to reconnect and what to do with those still unconfirmed. The functions keep no state of their
 * own; the caller passes in the time and the earlier backoff entry, and must store the entry it
 * gets back for the waits to grow.
 */
import type { PendingAsyncJobs } from './PendingAsyncJob.ts'

export const RECONNECT_BACKOFF_BASE_MS = 2000
export const RECONNECT_BACKOFF_CAP_MS = 30_000
export const JOB_STALE_MS = 180_000

/**
 * Jobs without a run id are skipped, so no undefined id reaches the sets built from this.
 */
const jobRunIds = (jobs: PendingAsyncJobs) =>
  Object.values(jobs).flatMap(({ runId }) => (runId ? [runId] : []))

/** A protected run finishes elsewhere: its content stays when its stream breaks. */
export function isProtectedRun(
  runId: string,
  ritualReportRunIds: ReadonlySet<string>,
  pendingJobs: PendingAsyncJobs,
): boolean {
  return runId !== '' && (ritualReportRunIds.has(runId) || jobRunIds(pendingJobs).includes(runId))
}

export function trackedRunIds(
  pendingJobs: PendingAsyncJobs,
  ritualReportRunIds: ReadonlySet<string>,
): Set<string> {
  return new Set([...jobRunIds(pendingJobs), ...ritualReportRunIds])
}

export interface ReconnectBackoff {
  nextAt: number
  attempts: number
}

/** The first reconnect comes at once, each later one after twice the wait. */
export function nextReconnectBackoff(
  entry: ReconnectBackoff | undefined,
  now: number,
  baseMs = RECONNECT_BACKOFF_BASE_MS,
  capMs = RECONNECT_BACKOFF_CAP_MS,
): { reconnect: boolean; entry: ReconnectBackoff } {
  // The entry comes back unchanged, so asking too early neither counts as an attempt nor moves the
  // deadline.
  if (entry && now < entry.nextAt) return { reconnect: false, entry }
  const attempts = (entry?.attempts ?? 0) + 1
  // With the defaults the waits are 2000, 4000, 8000 and 16000 ms; the fifth would be 32000 and is
  // capped at 30000.
  return { reconnect: true, entry: { nextAt: now + Math.min(baseMs * 2 ** (attempts - 1), capMs), attempts } }
}

export interface ReconcileEntry {
  startedAt: number
}

interface JobClasses {
  resubscribe: string[]
  staleHide: string[]
  settled: string[]
}

/** Sorts the runs whose stream ended before the server confirmed them. */
export function classifyPendingJobs(
  entries: Iterable<readonly [string, ReconcileEntry]>,
  isPending: (runId: string) => boolean,
  subscribed: ReadonlySet<string>,
  now: number,
  staleMs = JOB_STALE_MS,
): JobClasses {
  const classes: JobClasses = { resubscribe: [], staleHide: [], settled: [] }
  for (const [runId, { startedAt }] of entries) {
    // Being settled is tested first, so a confirmed run is never called stale, however old. A run
    // exactly `staleMs` old isn't stale yet, and a fresh pending run that is already subscribed
    // lands in no list.
    if (!isPending(runId)) classes.settled.push(runId)
    else if (now - startedAt > staleMs) classes.staleHide.push(runId)
    else if (!subscribed.has(runId)) classes.resubscribe.push(runId)
  }
  // Sorting makes the result independent of the order of the entries.
  for (const runIds of Object.values(classes)) runIds.sort()
  return classes
}

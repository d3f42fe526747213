import { isProtectedRun, type ReconcileEntry } from '@/chat/engine/runs/backgroundRuns.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'

export type ReconcileRuns = ReturnType<typeof createReconcileRuns>

/** Answers that the page doesn't have whole, or that the server hasn't confirmed: the background watch asks again. */
export function createReconcileRuns({ chat, clock }: ChatControllerContext, onChange: () => void) {
  const entries = new Map<string, ReconcileEntry>()
  /** Their last stream broke. */
  const lost = new Set<string>()

  function isOpen(runId: string): boolean {
    const { runNeedsReconcileOnEof, ritualReportRunIds, pendingAsyncJobs } = chat.getState()
    const isLost = lost.has(runId) && !isProtectedRun(runId, ritualReportRunIds, pendingAsyncJobs)
    return isLost || runNeedsReconcileOnEof(runId)
  }

  function add(runId: string) {
    if (entries.has(runId) || !isOpen(runId)) return
    entries.set(runId, { startedAt: clock.now() })
    onChange()
  }

  return {
    entries: entries as ReadonlyMap<string, ReconcileEntry>,
    isOpen,

    /** The run's stream broke off. */
    addLost(runId: string) {
      lost.add(runId)
      add(runId)
    },
    /** The run has been told to its end. */
    addUnconfirmed(runId: string) {
      lost.delete(runId)
      add(runId)
    },
    remove(runIds: readonly string[]) {
      for (const runId of runIds) {
        entries.delete(runId)
        lost.delete(runId)
      }
      if (runIds.length > 0) onChange()
    },
    /** The runs belong to a conversation that is left. */
    forget() {
      entries.clear()
      lost.clear()
    },
  }
}

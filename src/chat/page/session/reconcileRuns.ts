/*
 * Keeps by run id when each unconfirmed run was noted, and reports changes through onChange.
 */
import type { ReconcileEntry } from '@/chat/engine/runs/backgroundRuns.ts'
import type { ChatSessionContext } from './ChatSessionContext.ts'

export type ReconcileRuns = ReturnType<typeof createReconcileRuns>

/** Runs whose stream ended before the server had confirmed their content. The background watch asks again. */
export function createReconcileRuns({ chat, clock }: ChatSessionContext, onChange: () => void) {
  const entries = new Map<string, ReconcileEntry>()
  return {
    entries: entries as ReadonlyMap<string, ReconcileEntry>,

    addUnconfirmed(runId: string) {
      // A run listed already keeps its first startedAt, and onChange isn't called again.
      if (entries.has(runId) || !chat.getState().runNeedsReconcileOnEof(runId)) return
      entries.set(runId, { startedAt: clock.now() })
      onChange()
    },
    remove(runIds: readonly string[]) {
      for (const runId of runIds) entries.delete(runId)
      // Called once after all deletions, even if none of the ids was listed.
      if (runIds.length > 0) onChange()
    },
  }
}

import { addToSet } from '../../addToSet.ts'
import { type RitualSnapshot, ritualLinkedRunIds } from '../../ritual/RitualSnapshot.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'

export type RunRoles = ReturnType<typeof createRunRoles>

/** A ritual runs in two runs of the chat: the one it was started from, and the one that writes its report. */
export function createRunRoles({ get, patch }: Pick<ChatStoreContext, 'get' | 'patch'>) {
  const reportRunIds = new Set<string>()
  const landingRunIds = new Set<string>()
  const landingRunByReportRun = new Map<string, string>()
  const endedRituals = new Set<string>()

  return {
    reportRunIds,
    landingRunIds,
    pair: (reportRunId: string, landingRunId: string) =>
      void landingRunByReportRun.set(reportRunId, landingRunId),
    landingRunOf: (runId: string | undefined) => landingRunByReportRun.get(runId ?? ''),

    /** A run that only writes a report: nothing of it is ever spoken. */
    isPureReportRun: (runId: string) => reportRunIds.has(runId) && !landingRunIds.has(runId),

    endRitual: (ritualRunId: string) => void endedRituals.add(ritualRunId),
    isRitualOver: (ritualRunId: string) =>
      endedRituals.has(ritualRunId) || get().userAbortedRunIds.has(ritualRunId),

    noteSnapshot(snapshot: RitualSnapshot | null) {
      const { reportRunId, landingRunId } = snapshot ?? {}
      if (reportRunId) reportRunIds.add(reportRunId)
      if (landingRunId) landingRunIds.add(landingRunId)
      if (reportRunId && landingRunId) landingRunByReportRun.set(reportRunId, landingRunId)
    },
    /** The runs that may not be withdrawn, now with those of this ritual. */
    ritualRunsWith: (snapshot: RitualSnapshot | null) =>
      addToSet(get().ritualReportRunIds, ritualLinkedRunIds(snapshot)),
    /** These runs are over as far as their ritual is concerned. */
    release(runIds: ReadonlySet<string>) {
      const { ritualReportRunIds } = get()
      const kept = new Set([...ritualReportRunIds].filter(runId => !runIds.has(runId)))
      if (kept.size < ritualReportRunIds.size) patch({ ritualReportRunIds: kept })
      for (const [reportRunId, landingRunId] of landingRunByReportRun) {
        if (runIds.has(reportRunId) || runIds.has(landingRunId)) landingRunByReportRun.delete(reportRunId)
      }
    },

    clear() {
      for (const table of [reportRunIds, landingRunIds, landingRunByReportRun, endedRituals]) table.clear()
    },
  }
}

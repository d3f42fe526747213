import { addToSet } from '../../addToSet.ts'
import type { RitualSnapshot } from '../../ritual/RitualSnapshot.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { CardPlacement } from '../parts/cardPlacement.ts'
import type { RunRoles } from '../parts/runRoles.ts'

export interface InflightRunRole {
  runId?: string
  isReportRun?: boolean
  isLandingRun?: boolean
  pairedLandingRunId?: string | null
}

/** The ritual that is shown, and the runs of the chat that belong to rituals. */
export function ritualOperations({ get, patch }: ChatStoreContext, roles: RunRoles, cards: CardPlacement) {
  /** A finished ritual still has its report to come. */
  function harvestTerminalReportRuns(snapshot: RitualSnapshot | null) {
    roles.noteSnapshot(snapshot)
    patch({ ritualReportRunIds: roles.ritualRunsWith(snapshot) })
  }

  /** What is over for the user never comes back: whatever still arrives only tells of its report. */
  function setActiveRitual(snapshot: RitualSnapshot | null) {
    if (snapshot && roles.isRitualOver(snapshot.runId)) return harvestTerminalReportRuns(snapshot)
    const previous = get().activeRitual
    roles.noteSnapshot(previous)
    roles.noteSnapshot(snapshot)
    const isMatchOver = previous?.skillId === 'skill.hepan' && previous.runId !== snapshot?.runId
    patch({
      activeRitual: snapshot,
      ritualReportRunIds: roles.ritualRunsWith(snapshot ?? previous),
      // Whoever was chosen for it isn't wanted in the next one.
      ...(isMatchOver && { pendingHepanPartnerId: null }),
    })
  }

  return {
    setActiveRitual,
    harvestTerminalReportRuns,
    /** The user has left the ritual, or has seen its end. */
    endActiveRitual() {
      const ritual = get().activeRitual
      if (ritual) roles.endRitual(ritual.runId)
      setActiveRitual(null)
    },
    landingRunForReportRun: (runId: string) => roles.landingRunOf(runId),
    isPureReportRun: (runId: string) => roles.isPureReportRun(runId),

    /** The server tells the roles of the runs that were going on before the page opened. */
    hydrateInflightDeliverableRoles(runs: readonly InflightRunRole[]) {
      const rolesBefore = roles.reportRunIds.size + roles.landingRunIds.size
      for (const { runId, isReportRun, isLandingRun, pairedLandingRunId } of runs) {
        if (!runId) continue
        if (isReportRun) roles.reportRunIds.add(runId)
        if (isLandingRun) roles.landingRunIds.add(runId)
        if (isReportRun && pairedLandingRunId && roles.landingRunOf(runId) !== pairedLandingRunId) {
          roles.pair(runId, pairedLandingRunId)
          cards.moveDeferred(runId, pairedLandingRunId)
        }
      }
      const state = get()
      const pureReportRuns = runs.flatMap(({ runId }) => (runId && roles.isPureReportRun(runId) ? runId : []))
      const ritualReportRunIds = addToSet(state.ritualReportRunIds, pureReportRuns)
      const hasNewRole = roles.reportRunIds.size + roles.landingRunIds.size > rolesBefore
      if (!hasNewRole && ritualReportRunIds === state.ritualReportRunIds) return
      patch({ ritualReportRunIds, verdictSettledRevision: state.verdictSettledRevision + 1 })
    },
  }
}

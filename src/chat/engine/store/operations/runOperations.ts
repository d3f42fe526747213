import { addToSet } from '../../addToSet.ts'
import type { Intervention } from '../../messages/Intervention.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreParts } from '../parts/ChatStoreParts.ts'

const MAX_ABORTED_RUNS = 16

/** What the page asks and decides about runs, their streams and their speech. */
export function runOperations({ get, patch, dispatch }: ChatStoreContext, parts: ChatStoreParts) {
  const { answer, local, reveal, roles, tracker, withdrawal } = parts

  return {
    startAssistantMessage: answer.startAssistantMessage,
    pushDelta: answer.pushDelta,
    finishAssistantMessage(messageId: string, options?: { sessionId?: string }) {
      answer.finishAssistantMessage(messageId, options)
    },

    /** The master has said more than the reader has seen. */
    hasMoreToShow: reveal.hasMore,
    /** The typewriter has shown the whole message. */
    notifyMessageRevealed(messageId: string) {
      if (!local.endCannedTyping(messageId)) reveal.notifyRevealed(messageId)
    },

    /** The last replay has ended: everything it told is shown, and no dots stay behind. */
    finalizeReconnectedRuns(runIds: ReadonlySet<string>) {
      reveal.flushRuns(runIds)
      dispatch({ type: 'CLEAR_RECONNECTED_TYPING', runIds })
      const { activeRunId } = get().chat
      if (activeRunId && runIds.has(activeRunId)) dispatch({ type: 'CLEAR_ACTIVE_RUN', runId: activeRunId })
      roles.release(runIds)
    },

    setIntervention(intervention: Intervention | null, runId?: string) {
      withdrawal.setIntervention(intervention, runId)
    },
    clearRunScopedContent: withdrawal.clearRunScopedContent,
    hideRunOnDisconnect: withdrawal.hideRunOnDisconnect,
    runNeedsReconcileOnEof: withdrawal.runNeedsReconcileOnEof,

    /** The user stopped the answer: the error that follows isn't shown. */
    noteRunUserAborted(runId?: string) {
      const { chat, userAbortedRunIds } = get()
      const aborted = [runId, chat.activeRunId, chat.streamingId].filter(id => id != null)
      const all = addToSet(userAbortedRunIds, aborted)
      patch({
        userAbortedRunIds: all.size > MAX_ABORTED_RUNS ? new Set([...all].slice(-MAX_ABORTED_RUNS)) : all,
      })
    },

    autoVoiceShouldWithhold: (runId: string) =>
      !roles.isPureReportRun(runId) && tracker.shouldWithholdAutoVoice(runId),
    autoVoiceStreamingSafetyActive: (isRelevant: (runId: string) => boolean = () => true) =>
      tracker.hasAnyArmedUncommitted(runId => roles.isPureReportRun(runId) || !isRelevant(runId)),
    autoVoiceDisarmStaleRun(runId: string) {
      tracker.disarmRun(runId)
    },
    autoVoiceWasRunEverArmed: (runId: string) => tracker.wasEverArmed(runId),
  }
}

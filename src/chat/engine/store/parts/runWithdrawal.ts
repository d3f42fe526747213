/*
 * Takes a run's content out of the store, the reveal queue and the history. clearRunScopedContent
 * does the whole of it; hideRunOnDisconnect calls it only for runs that runNeedsReconcileOnEof
 * picks. setIntervention goes another way: it empties the reveal queue for all runs, clears the
 * side content of the named run and dispatches INTERVENTION.
 */
import { keepWhere } from '../../appendUnique.ts'
import type { Intervention } from '../../messages/Intervention.ts'
import { belongsToRun } from '../../messages/runMessages.ts'
import { omitKeys } from '../../omitKeys.ts'
import { isProtectedRun } from '../../runs/backgroundRuns.ts'
import type { ProvisionalLifecycleTracker } from '../../runs/provisionalTracker.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { AnswerStream } from './answerStream.ts'
import type { CardPlacement } from './cardPlacement.ts'
import type { RevealQueue } from './revealQueue.ts'
import type { RunLedger } from './runLedger.ts'

interface Parts {
  answer: AnswerStream
  cards: CardPlacement
  ledger: RunLedger
  reveal: RevealQueue
  tracker: ProvisionalLifecycleTracker
}

export type RunWithdrawal = ReturnType<typeof createRunWithdrawal>

/** Takes back what a run has shown: the server didn't confirm it, or the safety layer stepped in. */
export function createRunWithdrawal(
  { get, patch, dispatch }: ChatStoreContext,
  { answer, cards, ledger, reveal, tracker }: Parts,
) {
  /** Cards, clips, suggestions and sources of the run's messages. */
  function clearSideContent(runId: string) {
    // The run's own id is included because cards, suggestions and sources that come before its
    // first message are kept under it. The ids must be collected while the messages are still in
    // the chat.
    const { chat, messageCards, voiceClips, suggestions, citations } = get()
    const ids = new Set([
      runId,
      ...chat.messages.filter(message => belongsToRun(message, runId)).map(message => message.id),
      ...cards.takeMessagesWithOrphansOf(runId),
    ])
    patch({
      messageCards: omitKeys(messageCards, ids),
      voiceClips: keepWhere(voiceClips, clip => clip.runId !== runId),
      suggestions: keepWhere(suggestions, entry => !ids.has(entry.messageId)),
      citations: keepWhere(citations, entry => !ids.has(entry.messageId)),
    })
  }

  function clearRunScopedContent(runId: string) {
    if (!runId) return
    cards.dropRun(runId)
    ledger.forgetBlockDigests(runId)
    clearSideContent(runId)
    // discardRun forgets the held run_done before it closes the message being read, so that
    // closing can't complete the run and commit it to the history.
    reveal.discardRun(runId)
    dispatch({ type: 'CLEAR_RUN_CONTENT', runId })
    // Uses the session noted at the commit; without one, onRetractHistory isn't called.
    ledger.retractRun(runId)
  }

  /** Provisional content whose stream is gone; a ritual or a report job finishes without one. */
  function runNeedsReconcileOnEof(runId: string): boolean {
    const { ritualReportRunIds, pendingAsyncJobs } = get()
    return (
      tracker.shouldHideOnDisconnect(runId) && !isProtectedRun(runId, ritualReportRunIds, pendingAsyncJobs)
    )
  }

  return {
    clearRunScopedContent,
    runNeedsReconcileOnEof,

    hideRunOnDisconnect(runId: string) {
      if (runNeedsReconcileOnEof(runId)) clearRunScopedContent(runId)
    },

    setIntervention(intervention: Intervention | null, runId?: string) {
      if (intervention) {
        answer.drop()
        // Otherwise messages staged earlier could still appear after the intervention.
        reveal.clear()
        cards.clearWaiting()
        if (runId) clearSideContent(runId)
      }
      dispatch({ type: 'INTERVENTION', intervention, runId })
    },
  }
}

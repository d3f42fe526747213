import { keepWhere } from '../../appendUnique.ts'
import { parseIntervention } from '../../messages/parseIntervention.ts'
import { omitKeys } from '../../omitKeys.ts'
import { jobsOfRun } from '../../runs/PendingAsyncJob.ts'
import { CAPABILITY_PROVISIONAL_LIFECYCLE } from '../../stream/clientCapabilities.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreParts } from '../parts/ChatStoreParts.ts'
import { NO_PENDING_QUESTION, withoutQueued } from '../parts/turnSideState.ts'
import { createCommitCheck } from './commitCheck.ts'
import type { StreamEventHandlers } from './StreamEventHandlers.ts'

type RunEvent = 'stream_negotiated' | 'commit_ack' | 'interrupted' | 'error' | 'intervention'

/** What the server says about a run as a whole. */
export function runEvents(context: ChatStoreContext, parts: ChatStoreParts): StreamEventHandlers<RunEvent> {
  const { clock, get, patch, dispatch } = context
  const { answer, cards, ledger, reveal, tracker, withdrawal } = parts

  /** The run's reports will never come: waiting for them would only tell of its end again and again. */
  function forgetJobs(runId: string) {
    const { pendingAsyncJobs: jobs } = get()
    patch({ pendingAsyncJobs: omitKeys(jobs, jobsOfRun(jobs, runId)) })
  }

  /** What was shown stays; the rest of the run never appears. */
  function discardRun(runId: string) {
    reveal.discardRun(runId)
    cards.dropRun(runId)
    tracker.disarmRun(runId)
    forgetJobs(runId)
  }

  return {
    stream_negotiated({ capabilities, provisional }, { streamKey }) {
      if (provisional && capabilities.includes(CAPABILITY_PROVISIONAL_LIFECYCLE)) {
        tracker.markStreamNegotiated(streamKey)
      }
    },

    commit_ack: createCommitCheck(context, parts),

    interrupted({ runId: namedRunId, byMessageId }) {
      const runId = namedRunId ?? get().chat.activeRunId ?? ''
      discardRun(runId)
      dispatch({ type: 'RUN_INTERRUPTED', runId, byMessageId })
      const { queuedUserIds, queuedRunMidByRunId } = withoutQueued(get(), byMessageId ?? '')
      patch({
        queuedUserIds,
        queuedRunMidByRunId: omitKeys(queuedRunMidByRunId, [runId]),
        ...NO_PENDING_QUESTION,
      })
      const note = `interrupted-${runId}-`
      // A replay tells of the interruption again.
      if (!get().chat.messages.some(({ id }) => id.startsWith(note))) {
        const createdAt = clock.now()
        const message = { id: note + createdAt, role: 'system', text: '已打断', createdAt } as const
        dispatch({ type: 'SYSTEM', message })
      }
      ledger.endTurn()
    },

    error({ runId: namedRunId, message = '', code, vars }, { streamKey }) {
      const runId = namedRunId ?? tracker.runForStream(streamKey)
      answer.drop(runId)
      if (runId) {
        reveal.flushFailedRun(runId)
        cards.dropRun(runId)
        // Before its jobs are forgotten: what a run with a report has said stays.
        withdrawal.hideRunOnDisconnect(runId)
        tracker.disarmRun(runId)
        forgetJobs(runId)
      }
      // The user who stopped an answer needs no error, only an end.
      const isStoppedByUser = runId !== undefined && get().userAbortedRunIds.has(runId)
      if (isStoppedByUser) dispatch({ type: 'RUN_INTERRUPTED', runId })
      else dispatch({ type: 'ERROR', error: message, code, vars })
      patch(NO_PENDING_QUESTION)
      ledger.endTurn()
    },

    intervention({ runId, sessionId, intervention }) {
      if (runId) discardRun(runId)
      const session = sessionId ?? (runId && ledger.sessionOf(runId)) ?? ledger.currentSessionId
      patch({
        voiceClips: keepWhere(get().voiceClips, clip => !runId || clip.runId !== runId),
        ...NO_PENDING_QUESTION,
      })
      withdrawal.setIntervention(parseIntervention(intervention), runId)
      if (runId) ledger.retractRun(runId, session)
      ledger.endTurn()
    },
  }
}

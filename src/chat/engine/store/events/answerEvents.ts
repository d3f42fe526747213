/*
 * Turns the text events of a stream into messages on the page. Events that carry a message id go
 * through the staged messages, while text without an id goes to the single answer of its run. An
 * event may leave out its run, and several handlers then fall back to the run that is active or
 * streaming. With reconnect set, the handlers avoid telling again what is already complete.
 */
import type { ChatMessageRecord } from '../../messages/ChatMessageRecord.ts'
import { findRunAnchorMessageId } from '../../messages/runMessages.ts'
import { isRunActive } from '../../state/ChatState.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreParts } from '../parts/ChatStoreParts.ts'
import { NO_PENDING_QUESTION, withoutQueued, withSuggestions } from '../parts/turnSideState.ts'
import type { StreamEventHandlers } from './StreamEventHandlers.ts'

type AnswerEvent =
  'run_start' | 'message_start' | 'delta' | 'message_end' | 'run_done' | 'start' | 'meta' | 'done'

/** The text of answers: several messages, each shown whole, or a single one, shown while it arrives. */
export function answerEvents(
  { clock, get, patch, dispatch }: ChatStoreContext,
  { answer, cards, ledger, reveal, singles, staged, tracker }: ChatStoreParts,
): StreamEventHandlers<AnswerEvent> {
  const activeRunOr = (runId: string | undefined) => runId ?? get().chat.activeRunId ?? undefined

  /** The run has taken up the user's message. */
  function takeUpQueued(runId: string | undefined) {
    const messageId = get().queuedRunMidByRunId[runId ?? '']
    if (messageId) patch(withoutQueued(get(), messageId))
  }

  /** A replayed run counts as running; its messages stay as they are until their text comes. */
  function resumeRun(runId: string | undefined) {
    // When the chat already has an active run nothing is dispatched, so a replay can't start a run
    // over the one in progress.
    if (runId && !isRunActive(get().chat)) dispatch({ type: 'RUN_START', runId })
  }

  return {
    run_start({ runId }, { streamKey }) {
      if (!runId) return
      tracker.noteStreamRun(streamKey, runId)
      takeUpQueued(runId)
      dispatch({ type: 'RUN_START', runId })
    },

    message_start({ messageId, runId: namedRunId, turnId, seq }, { reconnect }) {
      if (!messageId) return
      const runId = activeRunOr(namedRunId)
      takeUpQueued(runId)
      const shown = get().chat.messages.find(({ id }) => id === messageId)
      // A message on the page counts as whole once its run is committed, a staged one once its end
      // has come.
      const isWhole = shown ? runId && tracker.isCommitted(runId) : staged.get(messageId)?.ended
      // A replay has nothing to add.
      if (reconnect && isWhole) return
      // A message told again keeps its first creation time but starts with empty text, and the
      // deltas that follow fill it. Unknown run, turn or seq are left out; a seq of 0 is kept, as
      // the test is for undefined.
      const message: ChatMessageRecord = {
        id: messageId,
        role: 'avatar',
        text: '',
        createdAt: shown?.createdAt ?? clock.now(),
        ...(runId && { runId }),
        ...(turnId && { turnId }),
        ...(seq !== undefined && { seq }),
      }
      if (shown) {
        reveal.restart(messageId, runId)
        dispatch({ type: 'MESSAGE_START', message })
      } else {
        reveal.stage({ message, text: '', ended: false })
        // Cards that came before this message are keyed to its id now, while it is still staged.
        cards.attachOrphans(runId, messageId)
      }
    },

    delta({ messageId, runId, text = '' }, { reconnect, streamKey = '' }) {
      if (messageId) reveal.addText(messageId, text)
      else if (reconnect) singles.replay(streamKey, runId, text)
      else singles.receive(runId, text)
    },

    message_end({ messageId, runId }) {
      const entry = staged.get(messageId)
      if (entry) {
        reveal.endStaged(entry)
      } else {
        dispatch({ type: 'MESSAGE_END', id: messageId })
        reveal.tryCompletion(activeRunOr(runId))
      }
    },

    run_done(event, { reconnect }) {
      const runId = activeRunOr(event.runId)
      // The replay asked again what was answered long ago.
      if (reconnect && get().pendingAskInput?.runId === runId) patch(NO_PENDING_QUESTION)
      reveal.holdRunDone({ ...event, runId }, runId)
    },

    start({ runId }, { reconnect, streamKey }) {
      if (!runId) return
      tracker.noteStreamRun(streamKey, runId)
      if (reconnect) resumeRun(runId)
      else if (get().chat.streamingId !== runId) singles.open(runId)
    },

    meta({ runId, mid }, { reconnect, streamKey }) {
      tracker.noteStreamRun(streamKey, runId)
      if (runId && mid) {
        ledger.noteUserMessage(runId, mid)
        // takeUpQueued looks this entry up when the run's run_start or message_start comes, and
        // then removes the message from the queue.
        patch({ queuedRunMidByRunId: { ...get().queuedRunMidByRunId, [runId]: mid } })
      }
      // A live meta opens an answer only while nothing streams, whereas start also does so when
      // another run is streaming.
      if (reconnect) resumeRun(runId)
      else if (get().chat.streamingId === null) singles.open(runId)
    },

    done({ runId: namedRunId, sessionId, suggestions }, { streamKey = '' }) {
      const runId = namedRunId ?? get().chat.streamingId
      if (runId) {
        const messageId = singles.messageIdOf(runId, streamKey)
        answer.finishAssistantMessage(messageId, { sessionId: sessionId ?? ledger.currentSessionId, runId })
        // Looked up after the answer is finished, so that cards still waiting can land on the
        // message just completed.
        const anchorId = findRunAnchorMessageId(get().chat.messages, runId)
        if (anchorId) cards.attachOrphans(runId, anchorId)
        dispatch({ type: 'CLEAR_ACTIVE_RUN', runId })
        patch(withSuggestions(messageId, suggestions))
      }
      // Also done when no run could be found, so that the turn ends either way.
      patch(NO_PENDING_QUESTION)
      ledger.endTurn()
    },
  }
}

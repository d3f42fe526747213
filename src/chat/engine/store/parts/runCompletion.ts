/*
 * Completes a run in a fixed order: a place for its cards, RUN_DONE, the history, the cards, then
 * suggestions and sources under the last answer. The state is read again after each change, so
 * later steps see what earlier ones wrote. The ledger's current session is forgotten only at the
 * end, since the commit to the history may need it.
 */
import {
  avatarMessagesOfRun,
  findLastAvatarMessageId,
  findRunAnchorMessageId,
  hasMessageOfRun,
} from '../../messages/runMessages.ts'
import type { ChatStreamEventOf } from '../../stream/ChatStreamEvent.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { CardPlacement } from './cardPlacement.ts'
import { withMessageAppended } from './localMessages.ts'
import type { RunLedger } from './runLedger.ts'
import { withSettledRun } from './runSideContent.ts'

/** What happens once the last message of a run is out. */
export function createRunCompletion(
  { clock, get, patch, dispatch }: ChatStoreContext,
  cards: CardPlacement,
  ledger: RunLedger,
) {
  return function completeRun({
    runId = '',
    endReason,
    sessionId,
    suggestions,
  }: ChatStreamEventOf<'run_done'>) {
    if (!hasMessageOfRun(get().chat.messages, runId) && cards.hasWaiting(runId)) {
      // Cards without a word of the master still need a place.
      const place = { id: runId, role: 'avatar', text: '', runId, createdAt: clock.now() } as const
      patch(withMessageAppended(get(), place))
    }
    dispatch({ type: 'RUN_DONE', runId, endReason })
    ledger.finish(runId)

    const { chat } = get()
    const session = sessionId ?? ledger.currentSessionId
    // During an intervention nothing goes into the history; otherwise commitRun takes a run only
    // once.
    if (session && !chat.intervention) {
      ledger.commitRun(runId, avatarMessagesOfRun(chat.messages, runId), session)
    }

    const anchorId = findRunAnchorMessageId(chat.messages, runId)
    if (anchorId) {
      cards.attachOrphans(runId, anchorId)
      cards.flushDeferred(runId, anchorId)
    }
    cards.dropRun(runId)

    const lastAnswerId = findLastAvatarMessageId(chat.messages, runId)
    // An empty or absent list falls back to suggestions received earlier for the run.
    if (lastAnswerId) patch(withSettledRun(get(), runId, lastAnswerId, suggestions))
    ledger.endTurn()
  }
}

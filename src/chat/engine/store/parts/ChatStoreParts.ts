/*
 * Builds the parts of the store and hands each the earlier ones it works with, so the order of
 * creation follows their dependencies. They share one context and, where needed, the same tracker,
 * ledger and staged messages. Two levels of forgetting join them: clearTurn for the answer in
 * progress, clear for the rest as well.
 */
import { createProvisionalTracker } from '../../runs/provisionalTracker.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import { createAnswerStream } from './answerStream.ts'
import { createCardPlacement } from './cardPlacement.ts'
import { createLocalMessages } from './localMessages.ts'
import { createRevealQueue } from './revealQueue.ts'
import { createRunCompletion } from './runCompletion.ts'
import { type ChatCallbacks, createRunLedger } from './runLedger.ts'
import { createRunRoles } from './runRoles.ts'
import { createRunWithdrawal } from './runWithdrawal.ts'
import { createSingleAnswers } from './singleAnswers.ts'
import type { StagedMessages } from './stagedMessages.ts'

export type ChatStoreParts = ReturnType<typeof createChatStoreParts>

/** What the store keeps beside its public state, each in a part of its own. */
export function createChatStoreParts(
  context: ChatStoreContext,
  { throttleMs, ...callbacks }: ChatCallbacks & { throttleMs: number },
) {
  // Cards and reveal must get this same map: the card placement looks in it for messages of a run
  // that aren't in the chat yet.
  const staged: StagedMessages = new Map()
  const tracker = createProvisionalTracker()
  const ledger = createRunLedger(callbacks)
  const roles = createRunRoles(context)
  const local = createLocalMessages(context)
  const cards = createCardPlacement(context, staged, ledger, roles)
  const answer = createAnswerStream(context, cards, ledger, throttleMs)
  const singles = createSingleAnswers(context, answer, tracker)
  const reveal = createRevealQueue(context, staged, createRunCompletion(context, cards, ledger))
  const withdrawal = createRunWithdrawal(context, { answer, cards, ledger, reveal, tracker })

  function clearTurn() {
    answer.drop()
    singles.clear()
    local.stopTyping()
    reveal.clear()
    // Empties the orphans alone; deferred report cards, roles and the ledger are left to clear.
    cards.setOrphanCards({})
    tracker.reset()
  }

  return {
    staged,
    tracker,
    ledger,
    roles,
    local,
    answer,
    singles,
    cards,
    reveal,
    withdrawal,

    /** Forgets the answer in progress; running timers stop. */
    clearTurn,

    /** Forgets everything. */
    clear() {
      clearTurn()
      cards.clear()
      roles.clear()
      ledger.clear()
    },
  }
}

/*
 * Checks a commit_ack by hashing the run's visible texts, citations and block digests and
 * comparing the result with the server's hash. A match confirms the run, a mismatch may withdraw
 * its content, and an ack that can't be compared never leads to a withdrawal.
 */
import { COMMIT_HASH_SCHEMA_VERSION, visibleContentHash } from '@/shared/chat/visibleContentHash.ts'
import { avatarMessagesOfRun } from '../../messages/runMessages.ts'
import type { ProvisionalLifecycleTracker } from '../../runs/provisionalTracker.ts'
import type { ChatStreamEventOf } from '../../stream/ChatStreamEvent.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { RunLedger } from '../parts/runLedger.ts'
import { citationsOfRun } from '../parts/runSideContent.ts'
import type { RunWithdrawal } from '../parts/runWithdrawal.ts'
import { type StagedMessages, stagedOfRun } from '../parts/stagedMessages.ts'

interface Parts {
  ledger: RunLedger
  staged: StagedMessages
  tracker: ProvisionalLifecycleTracker
  withdrawal: RunWithdrawal
}

/** Compares what the page shows of a run with what the server has stored. */
export function createCommitCheck({ get, patch }: ChatStoreContext, parts: Parts) {
  const { ledger, staged, tracker, withdrawal } = parts

  // Staged messages count too, with the text received so far. Sorting by seq merges both lists: a
  // shown answer with seq 2 and a staged one with seq 1 are hashed as 1, 2. A missing seq counts
  // as 0, and equal ones keep their order.
  function hashOf(runId: string): string {
    const state = get()
    const answers = [
      ...avatarMessagesOfRun(state.chat.messages, runId),
      ...stagedOfRun(staged, runId).map(({ message, text }) => ({ ...message, text })),
    ].sort((a, b) => (a.seq ?? 0) - (b.seq ?? 0))
    return visibleContentHash(
      answers.map(({ text }) => text),
      citationsOfRun(state, runId),
      ledger.blockDigestsOf(runId),
    )
  }

  return function checkCommit(ack: ChatStreamEventOf<'commit_ack'>) {
    const { runId, contentHash, schemaVersion } = ack
    if (!tracker.wasEverArmed(runId)) {
      tracker.onCommitAck(ack)
      return
    }
    // Hashes of different schema versions aren't comparable, so the run's state is left as it was.
    if (schemaVersion !== COMMIT_HASH_SCHEMA_VERSION) {
      console.warn(
        `[su779] commit_ack schemaVersion ${schemaVersion}≠${COMMIT_HASH_SCHEMA_VERSION}(版本skew)→不锁不清·保 provisional`,
      )
      return
    }
    // Only 64 lowercase hex digits pass; a malformed hash would otherwise look like a mismatch and
    // could clear the run.
    if (!/^[0-9a-f]{64}$/.test(contentHash)) {
      console.warn(`commit_ack of run ${runId} carries no SHA-256: its content stays unchecked`)
      tracker.disarmRun(runId)
      return
    }
    if (hashOf(runId) === contentHash) {
      tracker.onCommitAck(ack)
      patch({ verdictSettledRevision: get().verdictSettledRevision + 1 })
      return
    }
    // An interrupted answer is shorter on purpose, and a confirmed one stays.
    if (!tracker.shouldHideOnDisconnect(runId)) return
    console.warn(`[su743] commit_ack visible-hash mismatch(run=${runId})→不锁+清发散内容 + 撤 history`)
    withdrawal.clearRunScopedContent(runId)
  }
}

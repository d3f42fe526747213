import type { ChatMessageRecord } from '../messages/ChatMessageRecord.ts'

export interface HistoryCallbacks {
  /** A finished answer belongs to the history of its conversation. */
  onCommitHistory?(message: ChatMessageRecord, sessionId: string): void
  /** The run's answers must leave that history again. */
  onRetractHistory?(runId: string, sessionId: string): void
}

export type RunLedger = ReturnType<typeof createRunLedger>

/** What is known of runs beyond what the page shows: which are over, and what went into the history. */
export function createRunLedger({ onCommitHistory, onRetractHistory }: HistoryCallbacks) {
  const finished = new Set<string>()
  const sessionByRun = new Map<string, string>()
  const committed = new Set<string>()
  const blockDigests = new Map<string, string[]>()
  const userMessageByRun = new Map<string, string>()
  /** The conversation that the latest events named; forgotten when a turn ends. */
  let turnSessionId: string | undefined

  return {
    get turnSessionId() {
      return turnSessionId
    },
    noteSession(sessionId: string | undefined) {
      if (sessionId) turnSessionId = sessionId
    },
    endTurn() {
      turnSessionId = undefined
    },

    finish: (runId: string) => void finished.add(runId),
    isFinished: (runId: string) => finished.has(runId),

    noteUserMessage: (runId: string, messageId: string) => void userMessageByRun.set(runId, messageId),
    /** The user's message that started the run. */
    userMessageOf: (runId: string | undefined) => userMessageByRun.get(runId ?? ''),

    noteBlockDigest: (runId: string, digest: string) =>
      void blockDigests.set(runId, [...(blockDigests.get(runId) ?? []), digest]),
    blockDigestsOf: (runId: string) => blockDigests.get(runId) ?? [],
    forgetBlockDigests: (runId: string) => void blockDigests.delete(runId),

    commitMessage(runId: string, message: ChatMessageRecord, sessionId: string) {
      if (!onCommitHistory) return
      sessionByRun.set(runId, sessionId)
      onCommitHistory(message, sessionId)
    },
    /** Once a run: a replay ends it again. */
    commitRun(runId: string, messages: readonly ChatMessageRecord[], sessionId: string) {
      if (!onCommitHistory || committed.has(runId)) return
      committed.add(runId)
      sessionByRun.set(runId, sessionId)
      for (const message of messages) onCommitHistory(message, sessionId)
    },
    sessionOf: (runId: string) => sessionByRun.get(runId),
    retractRun(runId: string, sessionId = sessionByRun.get(runId)) {
      committed.delete(runId)
      if (sessionId) onRetractHistory?.(runId, sessionId)
    },

    clear() {
      for (const table of [finished, sessionByRun, committed, blockDigests, userMessageByRun]) table.clear()
      turnSessionId = undefined
    },
  }
}

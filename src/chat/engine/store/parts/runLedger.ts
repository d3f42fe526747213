import type { ChatMessageRecord } from '../../messages/ChatMessageRecord.ts'

/** What other parts of the app keep of the chat. */
export interface ChatCallbacks {
  /** A finished answer belongs to the history of its conversation. */
  onCommitHistory?(message: ChatMessageRecord, sessionId: string): void
  /** The run's answers must leave that history again. */
  onRetractHistory?(runId: string, sessionId: string): void
  /** A report is finished. */
  onReport?(): void
}

export type RunLedger = ReturnType<typeof createRunLedger>

/** What is known of runs beyond what the page shows: which are over, and what went into the history. */
export function createRunLedger({ onCommitHistory, onRetractHistory, onReport }: ChatCallbacks) {
  const finishedRunIds = new Set<string>()
  const historySessionByRun = new Map<string, string>()
  const historyCommittedRunIds = new Set<string>()
  const blockDigestsByRun = new Map<string, string[]>()
  const userMessageByRun = new Map<string, string>()
  /** The conversation that the latest events named; forgotten when a turn ends. */
  let currentSessionId: string | undefined

  return {
    get currentSessionId() {
      return currentSessionId
    },
    noteSession(sessionId: string | undefined) {
      if (sessionId) currentSessionId = sessionId
    },
    endTurn() {
      currentSessionId = undefined
    },

    finish: (runId: string) => void finishedRunIds.add(runId),
    isFinished: (runId: string) => finishedRunIds.has(runId),

    noteUserMessage: (runId: string, messageId: string) => void userMessageByRun.set(runId, messageId),
    /** The user's message that started the run. */
    userMessageOf: (runId: string | undefined) => userMessageByRun.get(runId ?? ''),

    noteBlockDigest: (runId: string, digest: string) =>
      void blockDigestsByRun.set(runId, [...(blockDigestsByRun.get(runId) ?? []), digest]),
    blockDigestsOf: (runId: string) => blockDigestsByRun.get(runId) ?? [],
    forgetBlockDigests: (runId: string) => void blockDigestsByRun.delete(runId),

    commitMessage(runId: string, message: ChatMessageRecord, sessionId: string) {
      if (!onCommitHistory) return
      historySessionByRun.set(runId, sessionId)
      onCommitHistory(message, sessionId)
    },
    /** Once a run: a replay ends it again. */
    commitRun(runId: string, messages: readonly ChatMessageRecord[], sessionId: string) {
      if (!onCommitHistory || historyCommittedRunIds.has(runId)) return
      historyCommittedRunIds.add(runId)
      historySessionByRun.set(runId, sessionId)
      for (const message of messages) onCommitHistory(message, sessionId)
    },
    sessionOf: (runId: string) => historySessionByRun.get(runId),
    retractRun(runId: string, sessionId = historySessionByRun.get(runId)) {
      historyCommittedRunIds.delete(runId)
      if (sessionId) onRetractHistory?.(runId, sessionId)
    },

    noteReport: () => onReport?.(),

    clear() {
      for (const table of [
        finishedRunIds,
        historySessionByRun,
        historyCommittedRunIds,
        blockDigestsByRun,
        userMessageByRun,
      ])
        table.clear()
      currentSessionId = undefined
    },
  }
}

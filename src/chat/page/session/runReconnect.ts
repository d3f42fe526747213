import type { ActiveRun } from '@/api/conversationEndpoints.ts'
import type { ChatSessionContext } from './ChatSessionContext.ts'
import type { RunReplays } from './runReplays.ts'

/** Longest wait for the history, so that a slow one doesn't keep an answer back. */
const HISTORY_WAIT_MS = 3000

/** Finds the answers that are still being written, when a conversation opens or its page comes back. */
export function createRunReconnect(
  { chat, clock, quietApi, shownBinding, liveConversationId }: ChatSessionContext,
  replays: RunReplays,
  historyReady: () => Promise<void>,
) {
  function askAgain({ runId, pendingInteractives = [] }: ActiveRun) {
    for (const { toolId, toolUseId, requestId, payload, runId: askedBy = runId } of pendingInteractives) {
      chat.getState().applyStreamEvent(
        {
          type: 'interactive_request',
          toolId,
          toolUseId: toolUseId ?? requestId,
          requestPayload: payload,
          runId: askedBy,
        },
        { reconnect: true },
      )
    }
  }

  return async function reconnectActiveRuns() {
    const binding = shownBinding()
    if (!binding) return
    const { workspaceId, conversationId, agentInstanceId } = binding
    const hasLeft = () => liveConversationId() !== conversationId

    // Asked together with the history: an answer that ends in between would be in neither.
    const runs = Promise.all([
      quietApi.getActiveRun(workspaceId, conversationId, agentInstanceId).catch(() => null),
      quietApi.getInflightTurns(workspaceId, conversationId, agentInstanceId).catch(() => []),
    ])
    await Promise.race([historyReady(), new Promise<void>(resolve => clock.after(HISTORY_WAIT_MS, resolve))])
    const [activeRun, inflightTurns] = await runs
    if (hasLeft()) return

    chat.getState().hydrateInflightDeliverableRoles(inflightTurns)
    // The live stream of a turn has the same key: what it already serves isn't opened twice.
    for (const { runId, mid } of inflightTurns) replays.open(runId, mid || runId)
    if (!activeRun) return
    if (!inflightTurns.some(({ runId }) => runId === activeRun.runId)) replays.open(activeRun.runId)
    askAgain(activeRun)
  }
}

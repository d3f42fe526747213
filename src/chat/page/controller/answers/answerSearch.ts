import type { ActiveRun } from '@/api/conversationEndpoints.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { RECONNECT_BACKOFF_BASE_MS } from '@/chat/engine/runs/backgroundRuns.ts'
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import { sleep } from '@/shared/clock.ts'
import { succeeds } from '@/shared/succeeds.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { isAnswerMissing } from './messageViews.ts'
import type { OpenStreams } from './openStreams.ts'
import type { RunReplays } from './runReplays.ts'

/** Longest wait for the history, so that a slow one doesn't keep an answer back. */
const HISTORY_WAIT_MS = 3000
/** In all they take some minutes. */
const MAX_REPEATS = 7

interface AnswerSearchNeeds {
  streams: OpenStreams
  replays: RunReplays
  history: ChatHistory
  onSearched: (conversationId: string) => void
}

/** Finds the answers that the page misses: those still being written, and those that ended unheard. */
export function createAnswerSearch(
  {
    awaitedReports,
    chat,
    clock,
    quietApi,
    shownBinding,
    liveConversationId,
    useChatPage,
  }: ChatControllerContext,
  { streams, replays, history, onSearched }: AnswerSearchNeeds,
) {
  let cancelRepeat = () => {}
  /** An answer has been missing, and later ones may have come before it. */
  let isIncomplete = false
  /** The server's newest word on the answers being written; fails when it doesn't tell. */
  let told: Promise<unknown> = Promise.resolve()
  let isUntold = false
  const isMissing = () => !awaitedReports.findOutcomes() || isAnswerMissing(chat.getState()) || isUntold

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

  /** Their words may have been withdrawn while the user was away. */
  async function checkUntoldRuns() {
    for (const runId of await history.takeUntoldRuns()) replays.open(runId, { isMuted: true })
  }

  /** False when the user has left meanwhile. */
  async function reconnectActiveRuns({ workspaceId, conversationId, agentInstanceId }: ChatBinding) {
    // Asked together with the history: an answer that ends in between would be in neither.
    const asked = [
      quietApi.getActiveRun(workspaceId, conversationId, agentInstanceId),
      quietApi.getInflightTurns(workspaceId, conversationId, agentInstanceId),
    ] as const
    // Each of them tells of an answer.
    told = Promise.any(asked)
    const runs = Promise.all([asked[0].catch(() => null), asked[1].catch(() => []), succeeds(told)])
    await Promise.race([history.firstPageHandled(), sleep(HISTORY_WAIT_MS, clock)])
    const [activeRun, inflightTurns, isTold] = await runs
    if (liveConversationId() !== conversationId) return false
    isUntold = !isTold

    chat.getState().hydrateInflightDeliverableRoles(inflightTurns)
    awaitedReports.findRuns(inflightTurns)
    // The live stream of a turn has the same key: what it already serves isn't opened twice.
    for (const { runId, mid } of inflightTurns) replays.open(runId, { key: mid || runId, isMuted: true })
    void checkUntoldRuns()
    if (!activeRun) return true
    if (!inflightTurns.some(({ runId }) => runId === activeRun.runId))
      replays.open(activeRun.runId, { isMuted: true })
    askAgain(activeRun)
    return true
  }

  async function search(repeats = 0) {
    const binding = shownBinding()
    if (!binding || !(await reconnectActiveRuns(binding))) return
    if (!isUntold) onSearched(binding.conversationId)
    completeWhenQuiet(repeats)
  }

  function completeWhenQuiet(repeats: number) {
    cancelRepeat()
    const { chat: conversation } = chat.getState()
    isIncomplete ||= isMissing()
    if (!isIncomplete) return
    // What is missing may be arriving now.
    if (!isRunActive(conversation) && streams.isEmpty()) void complete(repeats)
    else cancelRepeat = clock.after(RECONNECT_BACKOFF_BASE_MS, () => completeWhenQuiet(repeats))
  }

  async function complete(repeats = 0) {
    const conversationId = liveConversationId()
    const newest = await history.fillGaps()
    if (liveConversationId() !== conversationId) return
    isIncomplete = !newest || isMissing()
    if (!isIncomplete || repeats === MAX_REPEATS) return
    // The server can be slow to begin: it is asked again, ever less often.
    cancelRepeat()
    cancelRepeat = clock.after(RECONNECT_BACKOFF_BASE_MS * 2 ** repeats, () => void search(repeats + 1))
  }

  return {
    start: () => void search(),
    /** Ends once the server has said which answers are being written; fails when it doesn't. */
    told: () => told,
    /** The user was away: the newest history may have what was said on another phone. */
    catchUp() {
      isIncomplete ||= useChatPage.getState().history === 'ready'
      void search()
    },
    /** Something was said that the page doesn't show. */
    complete: () => complete(),
    stop() {
      cancelRepeat()
      isIncomplete = false
    },
  }
}

import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { hasVisibleText } from '@/chat/engine/messages/visibleText.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { createAnsweredQuestions } from './answeredQuestions.ts'
import { createAnswerSearch } from './answerSearch.ts'
import { createBackgroundWatch } from './backgroundWatch.ts'
import { createOpenStreams } from './openStreams.ts'
import { createReconcileRuns } from './reconcileRuns.ts'
import { createRunReplays } from './runReplays.ts'
import { createTurnStreaming } from './turnStreaming.ts'

export type ChatAnswers = ReturnType<typeof createAnswers>

/**
 * The master's answers: asked for and received (`turnStreaming`), and found again when the line breaks. The server goes
 * on with a run that has begun, whoever listens. So it depends on when that was:
 *
 * - Before the run: `answerSearch` looks whether it has begun after all. If not, the question stays with the sender,
 *   who has the master asked again once `answeredQuestions` says that he hasn't answered.
 * - During the run: `streamRecovery` has it told again at once (`runReplays`). If that fails, too, `backgroundWatch`
 *   listens again from time to time, as to reports.
 * - After the run: `reconcileRuns` remembers that its end wasn't confirmed, and `backgroundWatch` asks.
 *
 * What began or ended while the page was away, `answerSearch` finds on return.
 */
export function createAnswers(context: ChatControllerContext, { history }: { history: ChatHistory }) {
  const streams = createOpenStreams()
  const reconcileRuns = createReconcileRuns(context, () => watch.restart())
  const replays = createRunReplays(context, { streams, reconcileRuns, onChange: noteRunState })
  const watch = createBackgroundWatch(context, { streams, replays, reconcileRuns })
  const search = createAnswerSearch(context, { streams, replays, history, onSearched: noteSearched })
  const ask = createTurnStreaming(context, { streams, replays, reconcileRuns, findAnswers: search.start })

  /** The conversation whose answers in progress have been looked for. */
  let checkedConversationId: string | null = null

  function noteRunState() {
    const conversationId = context.liveConversationId()
    const isChecked = conversationId !== null && conversationId === checkedConversationId
    context.patchPage({ knowsRunState: isChecked && replays.isEmpty() })
  }

  function noteSearched(conversationId: string) {
    checkedConversationId = conversationId
    noteRunState()
  }

  return {
    ask,
    findAnswered: createAnsweredQuestions(context, { history }),
    isAnswering: streams.isAnswering,
    isToldByStream: streams.isServed,
    servedRunIds: streams.servedRunIds,
    /** What the run says has been said before. */
    isReplayMuted: replays.isMuted,
    /** Answers whose streams broke are older than the list: told again, they would stand at its end. */
    forgetLost: reconcileRuns.forget,
    /** Finds the answers that the page misses. */
    search: search.start,
    /** Fails when the server doesn't say which answers are being written. */
    told: search.told,
    catchUp: search.catchUp,
    /** Something was said that the page doesn't show. */
    complete: search.complete,

    /** The page shows another conversation. */
    arrive(binding: ChatBinding | null) {
      checkedConversationId = null
      noteRunState()
      watch.restart()
      if (!binding) return
      search.start()
      for (const sent of context.outbox.all(binding.conversationId)) void sent.then(search.complete)
    },
    /** The new conversation has got its id: there is nothing to find that the page doesn't know. */
    adopt({ conversationId }: ChatBinding) {
      noteSearched(conversationId)
    },
    leave() {
      checkedConversationId = null
      noteRunState()
      search.stop()
      streams.abortAll()
      replays.forget()
      reconcileRuns.forget()
      watch.stop()
    },
    chatChanged(state: ChatStoreState, before: ChatStoreState) {
      if (state.chat !== before.chat) soundNewAnswers(context)
      const { pendingAsyncJobs, ritualReportRunIds } = before
      const isWatchingOthers =
        state.pendingAsyncJobs !== pendingAsyncJobs || state.ritualReportRunIds !== ritualReportRunIds
      if (isWatchingOthers) watch.restart()
      const isReportAwaited =
        state.activeRitual !== before.activeRitual && context.awaitedReports.follow(state.activeRitual)
      if (isReportAwaited || (before.activeRitual && !state.activeRitual)) search.start()
    },
  }
}

/** A small sound for every answer that arrives while the page is open, once it can be read. */
function soundNewAnswers({ chat, chatSounds }: ChatControllerContext) {
  const { chat: conversation, receiveSoundHandledIds, markReceiveSoundHandled } = chat.getState()
  for (const { id, role, text, fromHistory } of conversation.messages) {
    if (role !== 'avatar' || fromHistory || id === conversation.streamingId) continue
    if (receiveSoundHandledIds.has(id) || !hasVisibleText(text)) continue
    markReceiveSoundHandled(id)
    chatSounds.play('message-receive')
  }
}

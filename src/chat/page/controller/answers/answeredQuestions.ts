import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { isAnswerMissing } from './messageViews.ts'

/**
 * Whether the master has answered a message or works on it, whoever asked him: another tab, or a request that nobody
 * heard of. Each answer costs credits.
 */
export function createAnsweredQuestions(
  { chat, liveConversationId, quietApi }: ChatControllerContext,
  { history }: { history: ChatHistory },
) {
  return async ({ workspaceId, conversationId, agentInstanceId }: ChatBinding) => {
    const runs = await quietApi.getInflightTurns(workspaceId, conversationId, agentInstanceId).catch(() => [])
    // Asked for afterwards: an answer that ended in between is there.
    const isTold = await history.fillGaps()
    return {
      /** By the message's id. */
      isAnswered: (mid: string) =>
        runs.some(run => (run.mid ? run.mid === mid : !run.isReportRun)) ||
        (isTold && liveConversationId() === conversationId && !isAnswerMissing(chat.getState())),
      /** What he was asked meanwhile waits at the server until this answer is finished. */
      isBusy: runs.some(({ isReportRun }) => !isReportRun),
    }
  }
}

import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { runKeyOf } from '@/chat/engine/messages/runKeyOf.ts'
import { parseStreamEvent } from '@/chat/engine/stream/parseStreamEvent.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { type LoadedPage, loadHistoryPage } from '../history/loadHistoryPage.ts'
import { replayRequest } from './chatStreamRequests.ts'

/**
 * Whether the master has answered a message or works on it, whoever asked him: another tab, or a request that nobody
 * heard of. Each answer costs credits.
 */
export function createAnsweredQuestions(
  context: ChatControllerContext,
  { history }: { history: ChatHistory },
) {
  const { apiConfig, chatStream, liveConversationId, quietApi } = context

  /** The open page shows it, too. Whoever has left wants their answer all the same. */
  async function loadNewest(binding: ChatBinding): Promise<LoadedPage | null> {
    const isShown = () => liveConversationId() === binding.conversationId
    const newest = isShown() ? await history.fillGaps() : null
    return newest || isShown() ? newest : loadHistoryPage(context, binding, 1).catch(() => null)
  }

  /**
   * The replay of a run begins with the question that it answers; a ritual's report answers none. Where it tells
   * nothing, or the server has forgotten the run, it counts as the answer: nobody shall pay twice.
   */
  const isAnswerTo = (mid: string, workspaceId: string, runId: string) =>
    new Promise<boolean>((resolve, reject) => {
      const replay = chatStream.open(replayRequest(apiConfig, workspaceId, runId), {
        onFrame(frame) {
          const event = parseStreamEvent(frame)
          if (event?.type !== 'meta') return
          replay.abort()
          resolve(event.mid === mid)
        },
        onDone: () => resolve(true),
        onError: error => (isForgotten(error) ? resolve(true) : reject(error)),
      })
    })

  /** Null when the server doesn't tell: then the master mustn't be asked. */
  return async (binding: ChatBinding, mid: string) => {
    const { workspaceId, conversationId, agentInstanceId } = binding
    const runs = await quietApi
      .getInflightTurns(workspaceId, conversationId, agentInstanceId)
      .catch(() => null)
    if (!runs) return null
    /** What he was asked meanwhile waits at the server until this answer is finished. */
    const isBusy = runs.some(({ isReportRun }) => !isReportRun)
    // Asked for afterwards: an answer that ended in between is there.
    const said = (await loadNewest(binding))?.records ?? []
    const askedAt = said.findIndex(({ id }) => id === mid)
    if (askedAt < 0) return null
    if (runs.some(run => (run.mid ? run.mid === mid : !run.isReportRun))) return { isAnswered: true, isBusy }

    const saidSince = said.slice(askedAt + 1).filter(({ role }) => role !== 'user')
    const runIds = new Set(saidSince.map(runKeyOf))
    try {
      const answers = await Promise.all(
        [...runIds].map(runId => !runId || isAnswerTo(mid, workspaceId, runId)),
      )
      return { isAnswered: answers.includes(true), isBusy }
    } catch {
      return null
    }
  }
}

const isForgotten = (error: unknown) => error instanceof HttpError && error.status === 404

import { syncStorage } from '@/platform/syncStorage.ts'
import { RATE_HIDDEN_KEY } from '../../cards/reportRating.ts'
import { submitMessageFeedback } from '../../messages/submitMessageFeedback.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatLayerOf } from './ChatLayer.ts'

export interface FeedbackDetails {
  reasons: string[]
  comment: string
}

export type FeedbackScores = ReturnType<typeof createFeedbackScores>

/** What the user thinks of messages and reports. A score is shown before the server has it. */
export function createFeedbackScores({
  chat,
  notifier,
  patchPage,
  quietApi,
  shownBinding,
}: ChatControllerContext) {
  patchPage({ isRatingMuted: syncStorage()?.getItem(RATE_HIDDEN_KEY) === '1' })

  /** False when it wasn't stored, or nothing changes. */
  async function change(messageId: string, score: number, failureText: string): Promise<boolean> {
    const { feedbackScores, beginFeedbackScore, revertFeedbackScore } = chat.getState()
    const previousScore = feedbackScores[messageId]
    if ((previousScore ?? 0) === score) return false
    const seq = beginFeedbackScore(messageId, score)
    const binding = shownBinding()
    if (!binding) return true
    const { workspaceId: spaceId, conversationId } = binding
    const answer = await quietApi
      .submitChatFeedback({ spaceId, conversationId, messageId, score })
      .catch(() => null)
    if (answer?.stored === true) return true
    if (revertFeedbackScore(messageId, seq, previousScore)) notifier.toast(failureText)
    return false
  }

  const set = (messageId: string, score: number) => change(messageId, score, '打分未保存,请重试')

  return {
    setMessageFeedbackScore: set,
    clearMessageFeedbackScore: (messageId: string) => change(messageId, 0, '取消未保存,请重试'),

    /** Whether the server has kept it. */
    async submitFeedback({ messageId, sentiment }: ChatLayerOf<'feedback'>, details: FeedbackDetails) {
      const binding = shownBinding()
      if (!binding) return false
      const { workspaceId: spaceId, conversationId } = binding
      const feedback = { spaceId, conversationId, messageId, sentiment, ...details }
      return submitMessageFeedback(quietApi, feedback).catch(() => false)
    },

    async rateReport({ anchorId }: ChatLayerOf<'rating'>, score: number) {
      patchPage({ layer: null })
      notifier.toast('感谢评分')
      // Until it is stored it may come back, and the thumbs with it.
      if (await set(anchorId, score)) chat.getState().dismissFeedback(anchorId)
    },

    muteRating() {
      try {
        syncStorage()?.setItem(RATE_HIDDEN_KEY, '1')
      } catch {
        // Without room in the storage it holds until the page closes.
      }
      patchPage({ isRatingMuted: true, layer: null })
      notifier.toast('已收起 · 长按报告卡仍可打分')
    },
  }
}

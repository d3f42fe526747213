import { omitKeys } from '../../omitKeys.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'

/** Scores are shown before the server has them. */
export const feedbackOperations = ({ get, patch }: ChatStoreContext) => {
  function scoresWith(messageId: string, score: number | undefined) {
    const { feedbackScores } = get()
    return score === undefined
      ? omitKeys(feedbackScores, [messageId])
      : { ...feedbackScores, [messageId]: score }
  }

  return {
    setFeedbackScore(messageId: string, score?: number) {
      patch({ feedbackScores: scoresWith(messageId, score) })
    },
    /** Answers the number of this change, for `revertFeedbackScore`. */
    beginFeedbackScore(messageId: string, score: number): number {
      const { feedbackSeq } = get()
      const seq = (feedbackSeq[messageId] ?? 0) + 1
      patch({
        feedbackSeq: { ...feedbackSeq, [messageId]: seq },
        feedbackScores: scoresWith(messageId, score),
      })
      return seq
    },
    /** False when the user has changed the score since: the failure then concerns nobody. */
    revertFeedbackScore(messageId: string, seq: number, previousScore?: number): boolean {
      if (get().feedbackSeq[messageId] !== seq) return false
      patch({ feedbackScores: scoresWith(messageId, previousScore) })
      return true
    },
    dismissFeedback(messageId: string) {
      patch({ dismissedFeedbackIds: { ...get().dismissedFeedbackIds, [messageId]: true } })
    },
  }
}

import { omitKeys } from '../omitKeys.ts'
import type { ChatStoreContext } from './ChatStoreContext.ts'

/** Scores are shown before the server has them. */
export const feedbackOperations = ({ get, patch }: ChatStoreContext) => {
  function setFeedbackScore(messageId: string, score?: number) {
    const { feedbackScores } = get()
    patch({
      feedbackScores:
        score === undefined
          ? omitKeys(feedbackScores, [messageId])
          : { ...feedbackScores, [messageId]: score },
    })
  }

  return {
    setFeedbackScore,
    /** Answers the number of this change, for `revertFeedbackScore`. */
    beginFeedbackScore(messageId: string, score: number): number {
      const seq = (get().feedbackSeq[messageId] ?? 0) + 1
      patch({ feedbackSeq: { ...get().feedbackSeq, [messageId]: seq } })
      setFeedbackScore(messageId, score)
      return seq
    },
    /** False when the user has changed the score since: the failure then concerns nobody. */
    revertFeedbackScore(messageId: string, seq: number, previousScore?: number): boolean {
      if (get().feedbackSeq[messageId] !== seq) return false
      setFeedbackScore(messageId, previousScore)
      return true
    },
    dismissFeedback(messageId: string) {
      patch({ dismissedFeedbackIds: { ...get().dismissedFeedbackIds, [messageId]: true } })
    },
  }
}

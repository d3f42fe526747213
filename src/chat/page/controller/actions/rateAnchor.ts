import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { isPlainCard } from '@/chat/engine/cards/cardPredicates.ts'
import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { resonanceFeedbackTarget } from '@/chat/engine/messages/resonanceFeedbackTarget.ts'
import { runKeyOf } from '@/chat/engine/messages/runKeyOf.ts'
import { isCardReportLocked } from '@/chat/engine/quotes/reportRefFromCard.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { cardReportKey } from '../../cards/reportAddress.ts'
import { isRatingAnchorHost } from '../../cards/reportRating.ts'

export const hasLockedReport = (cards: readonly ChatCard[] = []) =>
  cards.some(({ payload }) => isCardReportLocked(payload))

/** A chart alone is no report. */
const opensReport = (card: ChatCard) => isPlainCard(card) && cardReportKey(card) !== undefined

/** The message that a rating of the report below `messageId` is stored with; nothing when it can't be rated. */
export function rateAnchorOf(
  state: ChatStoreState,
  messages: readonly ChatMessageRecord[],
  messageId: string,
): string | undefined {
  const { messageCards } = state
  const anchorId = resonanceFeedbackTarget({ ...state, ...state.chat, lastMessage: messages.at(-1) })
  const lastReport = anchorId && messages.findLast(({ id }) => messageCards[id]?.some(opensReport))
  const isHost =
    lastReport &&
    isRatingAnchorHost({
      anchorId,
      hostMessageId: messageId,
      lastReportCardMessageId: lastReport.id,
      lastReportCardLocked: hasLockedReport(messageCards[lastReport.id]?.filter(isPlainCard)),
    })
  return isHost ? anchorId : undefined
}

/** The rating of a report can stand under the last message of its answer. */
export function isReportRated({ chat, feedbackScores }: ChatStoreState, message: ChatMessageRecord): boolean {
  const runKey = runKeyOf(message)
  const last = runKey ? chat.messages.findLast(other => runKeyOf(other) === runKey) : undefined
  return [message, last].some(rated => rated && feedbackScores[rated.id])
}

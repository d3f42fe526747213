/*
 * Picks the message that may ask for resonance feedback, or none. The last message is the sole
 * candidate: when it doesn't qualify, no earlier one is tried.
 */
import type { ChatCard } from '../cards/ChatCard.ts'
import { hasDoneReportCard } from '../cards/cardPredicates.ts'
import { isRunActive } from '../state/ChatState.ts'
import type { ChatMessageRecord } from './ChatMessageRecord.ts'

interface Conversation {
  streamingId: string | null
  activeRunId: string | null
  lastMessage?: Pick<ChatMessageRecord, 'id' | 'role'>
  resonanceEligibleIds: readonly string[]
  inlineCards: readonly ChatCard[]
  feedbackScores: Readonly<Record<string, number>>
  dismissedFeedbackIds: Readonly<Record<string, true>>
  tailDrainingIds: readonly string[]
}

/** The message under which the user may say whether it spoke to them. */
export function resonanceFeedbackTarget(conversation: Conversation): string | undefined {
  const { lastMessage, inlineCards, feedbackScores, dismissedFeedbackIds } = conversation
  if (isRunActive(conversation) || lastMessage?.role !== 'avatar') return undefined
  const { id } = lastMessage
  // A missing score counts as 0 and leaves the question open; a score of 1 or more, or a
  // dismissal, closes it.
  const isAnswered = (feedbackScores[id] ?? 0) >= 1 || dismissedFeedbackIds[id]
  // Either reason is enough. The card check looks at the whole list of inline cards, not at this
  // message's id.
  const isEligible = conversation.resonanceEligibleIds.includes(id) || hasDoneReportCard(inlineCards)
  // An id still listed as draining gets no target yet, even if it is eligible and unanswered.
  return isEligible && !isAnswered && !conversation.tailDrainingIds.includes(id) ? id : undefined
}

/*
 * Turns a reader's feedback on one message into an API call and reduces the answer to a boolean.
 * The score is derived from the sentiment here, so callers can't send a pair that disagrees.
 */
import type { apiClient } from '@/api/apiClient.ts'
import { feedbackScore } from '@/chat/engine/messages/feedback.ts'
import type { FeedbackAction } from '@/chat/engine/messages/messageActions.ts'

interface MessageFeedback {
  spaceId: string
  conversationId: string
  messageId: string
  sentiment: FeedbackAction
  reasons: string[]
  comment: string
}

/** Whether the server has kept it. */
export async function submitMessageFeedback(
  api: Pick<typeof apiClient, 'submitChatFeedback'>,
  { sentiment, comment, ...feedback }: MessageFeedback,
): Promise<boolean> {
  const { stored, ok } = await api.submitChatFeedback({
    ...feedback,
    sentiment,
    score: feedbackScore(sentiment),
    comment: comment.trim(),
  })
  // `ok` decides when `stored` is null or undefined: `stored: false` with `ok: true` gives false.
  return (stored ?? ok) === true
}

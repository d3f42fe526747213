/*
 * Checks what is sent as feedback and which answers count as kept: `stored: false` outweighs `ok:
 * true`, and an empty answer means no.
 */
import { expect, test, vi } from 'vitest'
import { submitMessageFeedback } from './submitMessageFeedback.ts'

const FEEDBACK = {
  spaceId: 's',
  conversationId: 'c',
  messageId: 'm',
  reasons: ['语气温暖'],
  comment: ' 谢谢 ',
}

test.each([
  { answer: { stored: false, ok: true }, isKept: false },
  { answer: { ok: true }, isKept: true },
  { answer: {}, isKept: false },
])('feedback answered with $answer is kept: $isKept', async ({ answer, isKept }) => {
  const submitChatFeedback = vi.fn(async () => answer)
  expect(await submitMessageFeedback({ submitChatFeedback }, { ...FEEDBACK, sentiment: 'dislike' })).toBe(
    isKept,
  )
  // A dislike goes out with score 1, and the comment loses the spaces around it.
  expect(submitChatFeedback).toHaveBeenCalledWith({
    ...FEEDBACK,
    sentiment: 'dislike',
    score: 1,
    comment: '谢谢',
  })
})

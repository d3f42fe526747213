/*
 * Checks how questions are weighed against answers: each case is a short string that `said` turns
 * into the chat state which `isAnswerMissing` reads.
 */
import { expect, test } from 'vitest'
import { initialChatState } from '@/chat/engine/state/ChatState.ts'
import { isAnswerMissing } from './messageViews.ts'

/**
 * "?" is a question of the user, "!" his answer to the master, a number a message of the answer with that number,
 * "_" one that has only begun, "#" one with nothing but a card.
 */
function said(talk: string) {
  // The sign is also the run id, so "11" is two messages of one run and settles one question. In
  // "?1??12" the second 1 settles nothing, and one question stays open.
  const messages = [...talk].map((sign, index) => ({
    id: sign === '!' ? `liuyao-q-${index}` : `${sign}${index}`,
    createdAt: 0,
    ...('?!'.includes(sign)
      ? { role: 'user' as const, text: '问' }
      : { role: 'avatar' as const, text: '_#'.includes(sign) ? '' : '答', runId: sign }),
  }))
  // Both "_" and "#" have empty text; only the card entry makes "#" count as an answer.
  const withCards = messages.filter(({ id }) => id.startsWith('#'))
  return {
    chat: { ...initialChatState, messages },
    messageCards: Object.fromEntries(withCards.map(({ id }) => [id, [{ id, kind: 'hepan' }]])),
  }
}

// The last case has 15 signs, of which the newest 12 are read: its unanswered question falls
// outside.
test.each([
  { name: 'nothing was asked', talk: '1', isMissing: false },
  { name: 'the last question waits', talk: '?1?', isMissing: true },
  { name: 'each question has its answer, in several messages', talk: '?11??2233', isMissing: false },
  { name: 'the second of two questions waits', talk: '??11', isMissing: true },
  { name: 'an answer has only begun', talk: '?_?1', isMissing: true },
  { name: 'the answer before goes on behind the question', talk: '?1??12', isMissing: true },
  { name: 'the answer is a card without words', talk: '?#', isMissing: false },
  { name: 'the user has answered the master', talk: '?1!', isMissing: false },
  { name: 'a question of long ago was never answered', talk: '??1?2?3?4?5?6?7', isMissing: false },
])('$name: an answer is missing, $isMissing', ({ talk, isMissing }) => {
  expect(isAnswerMissing(said(talk))).toBe(isMissing)
})

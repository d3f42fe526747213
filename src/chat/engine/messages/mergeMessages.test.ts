/*
 * Checks how a page from the server is joined with the messages on screen, in each of the three
 * modes, and which lines survive a replacement.
 */
import { expect, test } from 'vitest'
import { mergeMessages } from './mergeMessages.ts'

/**
 * One message per letter, all with the same time, so the order can't come from createdAt.
 */
const messages = (ids: string) => [...ids].map(id => ({ id, role: 'user' as const, text: id, createdAt: 1 }))

test.each([
  { name: 'older messages come first', shown: 'cd', page: 'ab', mode: 'prepend', merged: 'abcd' },
  { name: 'a late page fills the gaps', shown: 'cf', page: 'abcde', mode: 'prepend', merged: 'abcdef' },
  { name: 'what is shown stays once', shown: 'ab', page: 'bc', mode: 'append', merged: 'abc' },
  { name: 'a new page takes the place', shown: 'ab', page: 'c', mode: 'replace', merged: 'c' },
] as const)('$name', ({ shown, page, mode, merged }) => {
  const ids = mergeMessages(messages(shown), messages(page), mode).map(({ id }) => id)
  expect(ids.join('')).toBe(merged)
})

// The question run:0 stays because an answer follows it; run:1 has none and goes, as does the
// history message that the new page lacks.
test('an answer to the master stays behind his question, though the server tells of neither', () => {
  const [a, b, c, gone] = messages('abcd')
  const answer = { id: 'ask-answer-1', role: 'user' as const, text: '是的', createdAt: 1 }
  const question = { ...answer, id: 'run:0', role: 'avatar' as const }
  if (!a || !b || !c || !gone) throw new Error()
  const shown = [
    a,
    b,
    { ...gone, fromHistory: true as const },
    question,
    answer,
    c,
    { ...question, id: 'run:1' },
  ]
  const merged = mergeMessages(shown, [a, b, c], 'replace')
  expect(merged.map(({ id }) => id)).toEqual(['a', 'b', 'run:0', 'ask-answer-1', 'c'])
  // Here no question precedes the answer and the page shares nothing with the screen, so the
  // answer goes too.
  expect(mergeMessages([a, answer], [c], 'replace')).toEqual([c])
})

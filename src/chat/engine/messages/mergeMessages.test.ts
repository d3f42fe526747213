import { expect, test } from 'vitest'
import { mergeMessages } from './mergeMessages.ts'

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

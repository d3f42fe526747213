/*
 * Checks which addresses are dropped at the limit, and that a second memory on the same storage
 * reads the rest.
 */
import { expect, test } from 'vitest'
import { createAddressMemory } from './createAddressMemory.ts'
import { fakeBrowser } from './fakeBrowser.ts'

test('keeps the newest 200 addresses, also over a reload', () => {
  const { sessionStorage } = fakeBrowser('/chat')
  const memory = createAddressMemory(() => sessionStorage)
  for (let page = 0; page < 200; page++) memory.remember(`page-${page}`, `/chat?id=${page}`)
  // Remembering page-0 again makes it the newest, so page-200 pushes out page-1, by now the
  // oldest.
  memory.remember('page-0', '/chat?id=again')
  memory.remember('page-200', '/chat?id=200')

  const reloaded = createAddressMemory(() => sessionStorage)
  const newest = (page: number) => reloaded.newest(`page-${page}`, 'as it was')
  expect([0, 1, 2, 200].map(newest)).toEqual(['/chat?id=again', 'as it was', '/chat?id=2', '/chat?id=200'])
})

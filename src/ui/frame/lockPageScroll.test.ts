/*
 * Runs the lock and its release against a small page built in the document.
 */
import { expect, test } from 'vitest'
import { lockPageScroll } from './lockPageScroll.ts'

test('the page of the element stands still until it is released', () => {
  // The page starts with inline styles of its own, so a release that merely cleared them would
  // fail.
  document.body.innerHTML =
    '<div data-page-key="1" style="overflow-y: auto; padding-right: 4px;"><main class="tv-login-root"></main></div>'
  const page = document.querySelector<HTMLElement>('[data-page-key]')
  const before = page?.getAttribute('style')

  const release = lockPageScroll('tv-login-root')
  expect(page?.style.overflowY).toBe('hidden')
  release?.()
  expect(page?.getAttribute('style')).toBe(before)

  // No element has this class, so there is nothing to release.
  expect(lockPageScroll('tv-chat-root')).toBeUndefined()
})

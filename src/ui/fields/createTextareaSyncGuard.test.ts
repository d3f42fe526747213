/*
 * Drives the guard without any DOM, as a field would: typed texts are noted, and texts from the
 * page are compared and applied.
 */
import { expect, test } from 'vitest'
import { createTextareaSyncGuard } from './createTextareaSyncGuard.ts'

test('only texts that the page set by itself are written into the field', () => {
  const guard = createTextareaSyncGuard()
  expect(guard.shouldResync('', false)).toBe(false)
  expect(guard.noteUserInput('卦')).toBe(true)
  expect(guard.shouldResync('卦', false)).toBe(false)

  // A composition holds the write back; the same text is due once it ends.
  expect(guard.shouldResync('', true)).toBe(false)
  expect(guard.shouldResync('', false)).toBe(true)
  guard.resync('', () => expect(guard.noteUserInput('')).toBe(false))
  expect(guard.shouldResync('', false)).toBe(false)
})

test('a failed message can be put back into the field it was sent from', () => {
  const guard = createTextareaSyncGuard()
  guard.noteUserInput('卦')
  // Clearing records an empty text as shown, so the old text counts as new again.
  guard.resync('', () => {})
  expect(guard.shouldResync('卦', false)).toBe(true)
})

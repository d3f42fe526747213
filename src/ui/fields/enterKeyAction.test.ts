/*
 * Runs through what a key press can mean, with the settling time tested on both sides of its
 * limit.
 */
import { expect, test } from 'vitest'
import { enterKeyAction } from './enterKeyAction.ts'

/**
 * No composition, and the last one ended long before the 60 ms limit.
 */
const IDLE = { imeActive: false, msSinceImeEnd: 10_000 }

test.each([
  { name: 'Enter sends', key: {}, ime: IDLE, action: 'send' },
  { name: 'Shift+Enter makes a new line', key: { shiftKey: true }, ime: IDLE, action: 'newline' },
  { name: 'other keys pass', key: { key: 'a', keyCode: 229 }, ime: IDLE, action: 'pass' },
  { name: 'an Enter for the input method', key: { keyCode: 229 }, ime: IDLE, action: 'ime' },
  { name: 'an Enter while composing', key: { isComposing: true, shiftKey: true }, ime: IDLE, action: 'ime' },
  { name: '59 ms after composing', key: {}, ime: { imeActive: false, msSinceImeEnd: 59 }, action: 'ime' },
  { name: '60 ms after composing', key: {}, ime: { imeActive: false, msSinceImeEnd: 60 }, action: 'send' },
])('$name: $action', ({ key, ime, action }) => {
  // A row names only what differs from a plain Enter. The row with `a` and 229 shows that the
  // key's name is checked before its code.
  expect(enterKeyAction({ key: 'Enter', keyCode: 13, ...key }, ime)).toBe(action)
})

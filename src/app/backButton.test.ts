/*
 * Runs the back button's decision against a table of presses: how many pages are open, when the
 * app last asked, and how long after firstPromptMs the press comes. The rows at 1800 and 1801 ms
 * pin the window's end, which still counts as inside.
 */
import { expect, test } from 'vitest'
import { decideBackButtonAction } from './backButton.ts'

const firstPromptMs = 1_800_000_000_000

test.each([
  {
    name: 'a page over another closes',
    openPages: 2,
    lastPromptAtMs: firstPromptMs,
    afterMs: 10,
    action: 'navigate-back',
  },
  {
    name: 'the first press on the first page asks',
    openPages: 1,
    lastPromptAtMs: 0,
    afterMs: 0,
    action: 'prompt-exit',
  },
  {
    name: 'a second press leaves',
    openPages: 1,
    lastPromptAtMs: firstPromptMs,
    afterMs: 1800,
    action: 'exit-app',
  },
  {
    name: 'a late press asks again',
    openPages: 1,
    lastPromptAtMs: firstPromptMs,
    afterMs: 1801,
    action: 'prompt-exit',
  },
])('$name', ({ afterMs, action, ...press }) => {
  expect(decideBackButtonAction({ ...press, nowMs: firstPromptMs + afterMs })).toBe(action)
})

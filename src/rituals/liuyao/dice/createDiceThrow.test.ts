/*
 * Runs the throw on a fake clock, without React, and checks on which millisecond each phase
 * begins.
 */
import { expect, test, vi } from 'vitest'
import { fakeClock } from '@/shared/fakeClock.ts'
import { createDiceThrow } from './createDiceThrow.ts'

/**
 * Six divides 6,000,000, so the remainder alone decides the face: 5 gives 6.
 */
function startThrow(remainder = 0) {
  const clock = fakeClock(6_000_000 + remainder)
  const onSubmit = vi.fn()
  const dice = createDiceThrow(clock, onSubmit)
  return { clock, dice, onSubmit, phase: () => dice.useThrow.getState().phase }
}

test.each([
  { remainder: 0, value: 1 },
  { remainder: 5, value: 6 },
])('a throw that begins $remainder ms after a multiple of six shows $value, once', ({ remainder, value }) => {
  // Letting go at once still waits for the earliest landing, 700 + 1200 = 1900 ms. The stroke
  // after landing must not start a second throw, and the long wait at the end would reveal a
  // second submit.
  const { clock, dice, onSubmit, phase } = startThrow(remainder)
  dice.stroke()
  dice.letGo()
  clock.advance(1899)
  expect(phase()).toBe('throw')
  clock.advance(1)
  expect(phase()).toBe('land')
  dice.stroke()
  clock.advance(320 + 1400 + 459)
  expect(onSubmit).not.toHaveBeenCalled()
  clock.advance(60_000)
  expect(onSubmit.mock.calls).toEqual([[value]])
})

test('the die tumbles as long as the hand moves, at most 8.7 seconds', () => {
  const { clock, dice, phase } = startThrow()
  // Strokes every 100 ms never leave the 700 ms of rest that would let go, so only the limit of
  // 700 + 8000 ms ends the throw.
  for (let waited = 0; waited < 8600; waited += 100) {
    dice.stroke()
    clock.advance(100)
  }
  expect(phase()).toBe('throw')
  clock.advance(100)
  expect(phase()).toBe('land')
})

test('a finger that rests on the glass lets go as well', () => {
  // The rest after the first stroke plans a landing at 1900 ms, which the stroke at 1500 cancels.
  // The next rest ends at 2200, past the earliest landing, so the die lands at once.
  const { clock, dice, phase } = startThrow()
  dice.stroke()
  clock.advance(1500)
  dice.stroke()
  clock.advance(699)
  expect(phase()).toBe('throw')
  clock.advance(1)
  expect(phase()).toBe('land')
})

/*
 * Feeds one detector a row of readings, each judged against the reading before it and the time of
 * the last jolt.
 */
import { expect, test } from 'vitest'
import { joltDetector } from './joltDetector.ts'

test('a jolt is a change above the threshold, after a rest', () => {
  const isJolt = joltDetector({ threshold: 6, restMs: 600 })
  // 30 to 24 is a change of just 6, so no jolt. At 799 the change is large enough, but only 599 ms
  // have passed since the jolt at 200; at 800 it is 600.
  const readings = [
    { magnitude: 30, atMs: 0, jolt: false }, // the first one only gives the measure
    { magnitude: 24, atMs: 100, jolt: false },
    { magnitude: 30.01, atMs: 200, jolt: true },
    { magnitude: 10, atMs: 799, jolt: false },
    { magnitude: 30, atMs: 800, jolt: true },
  ]
  expect(readings.map(({ magnitude, atMs }) => isJolt(magnitude, atMs))).toEqual(
    readings.map(({ jolt }) => jolt),
  )
})

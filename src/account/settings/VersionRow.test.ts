/*
 * Replays taps from a list of pauses, handing each returned state to the next call as the
 * component does, and compares the positions of the taps that fired.
 */
import { expect, test } from 'vitest'
import { NO_VERSION_TAPS, registerVersionTap } from './VersionRow.tsx'

/** The numbers of the taps that fired. */
function firedTaps(pausesMs: number[]) {
  let taps = NO_VERSION_TAPS
  let now = 1_800_000_000_000
  return pausesMs.flatMap((pause, index) => {
    now += pause
    const { fired, ...next } = registerVersionTap(taps, now)
    taps = next
    return fired ? [index + 1] : []
  })
}

// A pause of exactly 1500 ms still counts, 1501 doesn't. In the last case the fifth tap is
// therefore counted as 1 and the ninth reaches 5.
test.each([
  { name: 'the fifth quick tap fires', pauses: [0, 1500, 1500, 1500, 1500], fired: [5] },
  { name: 'ten quick taps fire twice', pauses: Array<number>(10).fill(100), fired: [5, 10] },
  { name: 'a longer pause begins anew', pauses: [0, 100, 100, 100, 1501, 100, 100, 100, 100], fired: [9] },
])('$name', ({ pauses, fired }) => {
  expect(firedTaps(pauses)).toEqual(fired)
})

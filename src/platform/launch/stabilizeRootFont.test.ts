/*
 * Counts the `resize` events that one call sets off within 200 ms of faked time.
 */
import { expect, test, vi } from 'vitest'
import { stabilizeRootFont } from './stabilizeRootFont.ts'

test('measures again while the page settles, and once more when it has loaded', () => {
  vi.useFakeTimers()
  let measured = 0
  window.addEventListener('resize', () => measured++)
  const measuredBy = (action: () => void) => {
    measured = 0
    action()
    vi.advanceTimersByTime(200)
    return measured
  }

  // Two rounds of four events, as the document is past loading here; the flag on `window` then
  // cuts the second call to one round.
  expect(measuredBy(stabilizeRootFont)).toBe(8)
  expect(measuredBy(stabilizeRootFont)).toBe(4)
  expect(measuredBy(() => window.dispatchEvent(new Event('load')))).toBe(4)
  vi.useRealTimers()
})

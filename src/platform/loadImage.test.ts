/*
 * Checks with faked time that a load without any answer is rejected at 30 seconds, and not yet at
 * 29.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { loadImage } from './loadImage.ts'

afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

test('a picture that never comes is given up after half a minute', async () => {
  vi.useFakeTimers()
  // Never calls `onload` or `onerror`, so only the timer can settle the promise.
  vi.stubGlobal('Image', class {})
  const given = vi.fn()
  loadImage('/picture.png').catch(given)
  await vi.advanceTimersByTimeAsync(29_000)
  expect(given).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  expect(given).toHaveBeenCalled()
})

/*
 * Renders the hook with one stack, then with another whose page has code that arrives on demand or
 * never. Until then the result must be the very array shown before, hence `toBe`.
 */
import { act, renderHook } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { StackPage } from './createPageStack.ts'
import type { PageRoute } from './PageRoute.ts'
import { usePagesInSight } from './usePagesInSight.ts'

afterEach(() => vi.useRealTimers())

/**
 * Each call makes a new route object. Loaded code is remembered by route object, so a new page
 * counts as not loaded, whatever its path.
 */
const page = (path: string, load: PageRoute['load']): StackPage => ({
  key: path,
  path,
  fullPath: path,
  query: {},
  route: { path, title: path, load },
})
const start = [page('/start', async () => ({ default: () => null }))]

test('a page stays in sight until the code of the next one has arrived', async () => {
  let arrive = () => {}
  const code = new Promise<{ default: () => null }>(resolve => {
    arrive = () => resolve({ default: () => null })
  })
  const next = [page('/next', () => code)]
  const { result, rerender } = renderHook(usePagesInSight, { initialProps: start })
  rerender(next)
  expect(result.current).toBe(start)
  // The async `act` also waits for the promise steps between the arrival and the state change.
  await act(async () => arrive())
  expect(result.current).toBe(next)
})

test('after half a second the next page shows that it is loading', () => {
  vi.useFakeTimers()
  const { result, rerender } = renderHook(usePagesInSight, { initialProps: start })
  // This code never arrives, so the timer alone can bring the page into sight: not at 499 ms, but
  // at 500.
  const slow = [page('/slow', () => new Promise(() => {}))]
  rerender(slow)
  act(() => vi.advanceTimersByTime(499))
  expect(result.current).toBe(start)
  act(() => vi.advanceTimersByTime(1))
  expect(result.current).toBe(slow)
})

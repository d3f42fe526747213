/*
 * Checks with a faked clock that the label of a time keeps up with the calendar, both while the
 * page stays visible and after it was hidden.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { PageVisibleContext } from '@/pagestack/usePageShow.ts'
import { TimeSeparator } from './TimeSeparator.tsx'

afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

test('what was said yesterday says so, whether the app stayed in front over night or not', () => {
  const saidAt = new Date('2026-03-01T10:54')
  vi.useFakeTimers({ now: saidAt })
  // One element for all draws: React skips it when only the parent draws again, so a new label
  // proves that the separator redraws by itself.
  const separator = <TimeSeparator timeMs={saidAt.getTime()} />
  const draw = (isVisible: boolean) => <PageVisibleContext value={isVisible}>{separator}</PageVisibleContext>
  const { rerender } = render(draw(true))
  expect(screen.getByText('上午 10:54')).toBeDefined()
  // 10:54 and 14 hours make 00:54 on 2 March, just past midnight.
  act(() => vi.advanceTimersByTime(14 * 3_600_000))
  expect(screen.getByText('昨天 上午 10:54')).toBeDefined()
  rerender(draw(false))
  // Moving the clock runs no timers, so the next label comes from the page being shown again. 1
  // March 2026 is a Sunday, two days back by now.
  vi.setSystemTime(new Date('2026-03-03T08:00'))
  rerender(draw(true))
  expect(screen.getByText('星期日 上午 10:54')).toBeDefined()
})

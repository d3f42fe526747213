/*
 * Taps through the prayer on fake timers to see when onDone comes, and pins the length at which
 * the question card begins to unfold.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { MingguaScreen } from './MingguaScreen.tsx'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  // Unmounting comes first, so that the screen's effects are cleaned up while the fake timers are
  // still in place.
  cleanup()
  vi.useRealTimers()
})

const part = (id: string) => screen.getByTestId(`chat.liuyao.${id}`)

test('five lines are said, a tap after each; a look at the question says none', () => {
  const onDone = vi.fn()
  render(<MingguaScreen question={'问'.repeat(29)} onDone={onDone} />)
  fireEvent.click(part('ask-card'))
  expect(part('ask-card-expanded')).toBeTruthy()
  expect(part('minggua-line').textContent).toContain('此面为阳。')

  for (let tap = 1; tap <= 4; tap++) fireEvent.click(part('minggua-advance'))
  expect(part('minggua-advance').textContent).toBe('礼成 · 卦由心起')
  fireEvent.click(part('minggua-advance'))
  fireEvent.click(part('minggua-line'))
  // The fifth tap began a fade of 460 ms, and the sixth did not begin another. The long wait
  // afterwards would bring out a second call.
  vi.advanceTimersByTime(459)
  expect(onDone).not.toHaveBeenCalled()
  vi.advanceTimersByTime(60_000)
  expect(onDone).toHaveBeenCalledOnce()
})

test('a question of 28 characters has nothing to unfold', () => {
  render(<MingguaScreen question={'问'.repeat(28)} onDone={() => {}} />)
  fireEvent.click(part('ask-card'))
  expect(screen.queryByTestId('chat.liuyao.ask-card-expanded')).toBeNull()
})

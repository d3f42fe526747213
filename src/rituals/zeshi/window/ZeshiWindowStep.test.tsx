/*
 * Runs the window step through a series of frames and reads the answer it sends after each. The
 * steps build on one another, since the component stays mounted and keeps the user's choice
 * between them.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { ZeshiWindowFrame } from '../zeshiFrame.ts'
import { ZeshiWindowStep } from './ZeshiWindowStep.tsx'

afterEach(cleanup)

const frame: ZeshiWindowFrame = {
  kind: 'window',
  event: '领证',
  note: '按领证来看',
  minDate: '2026-05-01',
  maxDate: '2026-06-30',
  windowDays: 30,
  candidate: { y: 2026, m: 5, d: 20, half: 'pm', hourZhi: '午' },
}

test('the day that the master has heard of is proposed until the user says otherwise', () => {
  const onAnswer = vi.fn()
  const { rerender } = render(<ZeshiWindowStep frame={frame} onAnswer={onAnswer} />)
  // Changes apply to the original frame and don't add up from call to call.
  const show = (change: Partial<ZeshiWindowFrame>) =>
    rerender(<ZeshiWindowStep frame={{ ...frame, ...change }} onAnswer={onAnswer} />)
  const answer = () => {
    fireEvent.click(screen.getByText('下一步 · 核对生辰'))
    return onAnswer.mock.lastCall?.[0]
  }
  expect(screen.getByText('按领证来看')).toBeDefined()
  expect(screen.getByText('候选 · 5月20日 下午')).toBeDefined()
  // The event 领证 is as fine as half a day, so the hour 午 is dropped.
  expect(answer()).toEqual({ windowDays: 30, candidate: { y: 2026, m: 5, d: 20, half: 'pm' } })

  show({ candidate: { y: 2026, m: 6, d: 1 } })
  expect(answer().candidate).toEqual({ y: 2026, m: 6, d: 1 })
  fireEvent.click(screen.getByText('清除'))
  show({ candidate: { y: 2026, m: 6, d: 2 } })
  // Clearing counts as a choice, so the newly heard 2 June doesn't come back.
  expect(answer()).toEqual({ windowDays: 30 })
  // Another end of the range makes it a new question, and the preset counts again.
  show({ maxDate: '2026-07-30', candidate: { y: 2026, m: 7, d: 2 }, windowDays: 60 })
  expect(answer()).toEqual({ windowDays: 60, candidate: { y: 2026, m: 7, d: 2 } })
  show({ candidate: { y: 2026, m: 8, d: 2 } })
  // The range ends on 30 June again, so the earlier clearing holds once more; 2 August would lie
  // outside in any case.
  expect(answer()).toEqual({ windowDays: 30 })
})

/*
 * Plays touches and clicks on a sheet under fake timers and checks where its panel stands and when
 * it leaves the page. The page under test clears its card on close, so the sheet's own content is
 * gone from the props as soon as it starts to close. Drags are judged twice: while the finger is
 * down, and after the lift, once the settling is over.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { BottomSheet } from './BottomSheet.tsx'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  // Unmount while the timers are still fake, so that effects clear their timers on the clock that
  // set them.
  cleanup()
  vi.useRealTimers()
})

/**
 * Inside `act`, so that state set by a timer is rendered before the next expectation.
 */
const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms))
const panel = () => screen.queryByRole('dialog')

/**
 * Left undefined, `dragToClose` falls back to the sheet's default, which allows dragging.
 */
function PageWithSheet({ dragToClose }: { dragToClose?: boolean }) {
  const [card, setCard] = useState<string | null>('山水蒙')
  return (
    <BottomSheet visible={card !== null} onClose={() => setCard(null)} dragToClose={dragToClose}>
      {card}
    </BottomSheet>
  )
}

/** One finger from (100, 200), lifted after `ms`. */
function drag({ x = 0, y, ms }: { x?: number; y: number; ms: number }) {
  const finger = (dx: number, dy: number) => ({ touches: [{ clientX: 100 + dx, clientY: 200 + dy }] })
  const text = screen.getByText('山水蒙')
  fireEvent.touchStart(text, finger(0, 0))
  wait(ms)
  fireEvent.touchMove(text, finger(x, y))
  // Read before the lift, because `touchend` replaces the finger's offset with the one the sheet
  // settles at.
  const transform = panel()?.style.transform
  fireEvent.touchEnd(text, { touches: [], changedTouches: finger(x, y).touches })
  return transform
}

// Distance or speed can close the sheet. 96 px in 2000 ms is slow but far enough; 40 px in 50 ms
// is 0.8 px/ms and fast enough, while the same 40 px in 100 ms is 0.4 and falls back. 32 px in 10
// ms is the fastest of all, yet too short to count.
test.each([
  { name: 'a long slow drag', y: 96, ms: 2000, closes: true },
  { name: 'a short flick', y: 40, ms: 50, closes: true },
  { name: 'a short slow drag', y: 40, ms: 100, closes: false },
  { name: 'a slip of the finger', y: 32, ms: 10, closes: false },
])('$name closes the sheet: $closes', ({ y, ms, closes }) => {
  render(<PageWithSheet />)
  expect(drag({ y, ms })).toBe(`translateY(${y}px)`)
  // Right after the lift the panel is still mounted, on its way out by a window's height or back
  // to 0.
  expect(panel()?.style.transform).toBe(`translateY(${closes ? window.innerHeight : 0}px)`)
  wait(180)
  expect(panel() === null).toBe(closes)
  if (!closes) expect(panel()?.style.transform).toBe('')
})

// The first two end before the drag is committed: 7 px is under the threshold, and 12 px sideways
// outweigh 10 px down. In the last one the sheet hands no panel to its drag hook, so even 200 px
// do nothing.
test.each([
  { name: 'less than 8 px', way: { y: 7, ms: 10 }, dragToClose: true },
  { name: 'more sideways than down', way: { x: 12, y: 10, ms: 10 }, dragToClose: true },
  { name: 'a sheet that does not allow it', way: { y: 200, ms: 10 }, dragToClose: false },
])('$name drags nothing', ({ way, dragToClose }) => {
  render(<PageWithSheet dragToClose={dragToClose} />)
  expect(drag(way)).toBe('')
  wait(500)
  expect(panel()).not.toBeNull()
})

test('a second finger leaves the sheet on the first', () => {
  render(<PageWithSheet />)
  const text = screen.getByText('山水蒙')
  const first = (y: number) => ({ clientX: 100, clientY: y })
  fireEvent.touchStart(text, { touches: [first(200)] })
  fireEvent.touchMove(text, { touches: [first(260)] })
  // The drag is committed by now, so this new touch must not restart it. The distance still counts
  // from 200: the first finger at 270 gives 70 px, not 10.
  fireEvent.touchStart(text, { touches: [first(260), { clientX: 200, clientY: 300 }] })
  fireEvent.touchMove(text, { touches: [first(270), { clientX: 200, clientY: 300 }] })
  expect(panel()?.style.transform).toBe('translateY(70px)')
})

test('a closed sheet keeps its content until it is out of sight', () => {
  const { container } = render(<PageWithSheet />)
  const mask = container.firstElementChild?.firstElementChild
  if (mask) fireEvent.click(mask)
  // The exit takes 240 ms, so at 239 the panel is still there. The card is already null by then,
  // and the text is the last one shown.
  wait(239)
  expect(panel()?.className).toContain('animate-sink-out')
  expect(panel()?.textContent).toBe('山水蒙')
  wait(1)
  expect(panel()).toBeNull()
})

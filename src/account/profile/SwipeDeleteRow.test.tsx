/*
 * Checks how far a row must be swiped to reveal its delete button or hide it again, when movement
 * and end arrive before any drawing. Each end event, a lifted finger or a cancelled pointer, has
 * to give the same result.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import { afterEach, expect, test } from 'vitest'
import { SwipeDeleteRow } from './SwipeDeleteRow.tsx'

afterEach(cleanup)

/** The browser tells of the last movement and of the lifted finger at once: nothing is drawn in between. */
function swipeQuickly(row: HTMLElement, x: number, end: 'pointerup' | 'pointercancel') {
  // Replaced by a no-op, as these made-up events have no real pointer to capture.
  row.setPointerCapture = () => {}
  const send = (type: string, clientX = 0) =>
    row.dispatchEvent(new PointerEvent(type, { bubbles: true, isPrimary: true, clientX }))
  act(() => void send('pointerdown', 200))
  act(() => {
    send('pointermove', 200 + x)
    send(end)
  })
}

test.each(['pointerup', 'pointercancel'] as const)(
  'a swipe too quick to be drawn opens the row from 41 px on, and closes it again (%s)',
  end => {
    render(
      <SwipeDeleteRow border={false} onOpen={() => {}} onDelete={() => {}}>
        沈知微
      </SwipeDeleteRow>,
    )
    const row = screen.getByText('沈知微')
    const isOpen = () => screen.queryByText('删除') !== null
    // From 200, a swipe of -40 ends at 160 and leaves the row closed, -41 ends at 159 and opens
    // it.
    swipeQuickly(row, -40, end)
    expect(isOpen()).toBe(false)
    swipeQuickly(row, -41, end)
    expect(isOpen()).toBe(true)
    swipeQuickly(row, 41, end)
    expect(isOpen()).toBe(false)
  },
)

/*
 * Checks that `TapBox` answers to keys as a button does, and that it is none when disabled or
 * without an action.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { TapBox } from './TapBox.tsx'

afterEach(cleanup)

test('Enter and Space act like a tap, once for each press, and not for a button inside', () => {
  const onClick = vi.fn()
  render(
    <TapBox aria-label="岑老师" onClick={onClick}>
      <button type="button">老师介绍</button>
    </TapBox>,
  )
  const box = screen.getByRole('button', { name: '岑老师' })
  // `fireEvent` returns false when the default was prevented; for Space that default would scroll
  // the page.
  expect(fireEvent.keyDown(box, { key: 'Enter' })).toBe(false)
  fireEvent.keyDown(box, { key: 'Enter', repeat: true })
  fireEvent.keyDown(box, { key: ' ' })
  fireEvent.keyDown(box, { key: 'Tab' })
  // This press bubbles up to the box, but its target is the inner button, so the box leaves it
  // alone.
  fireEvent.keyDown(screen.getByText('老师介绍'), { key: 'Enter' })
  // The first Enter and the Space; the repeated Enter, the Tab and the inner press add nothing.
  expect(onClick).toHaveBeenCalledTimes(2)
})

test('a disabled box says so and does nothing; one without an action is no button', () => {
  const onClick = vi.fn()
  const { rerender } = render(<TapBox disabled onClick={onClick} />)
  const box = screen.getByRole('button')
  fireEvent.click(box)
  fireEvent.keyDown(box, { key: 'Enter' })
  expect(onClick).not.toHaveBeenCalled()
  expect(box.getAttribute('aria-disabled')).toBe('true')

  rerender(<TapBox />)
  expect(screen.queryByRole('button')).toBeNull()
})

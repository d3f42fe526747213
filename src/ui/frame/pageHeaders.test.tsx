/*
 * Checks that controls which take a plain callback call it without arguments, and that a disabled
 * button stays silent. Each case renders one component with a spy, clicks it and compares the full
 * list of calls.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import { Button } from '../Button.tsx'
import { ListRow } from '../ListRow.tsx'
import { ConfirmDialog } from '../layers/ConfirmDialog.tsx'
import { ChatTopBar } from './ChatTopBar.tsx'
import { FloatingBackButton } from './FloatingBackButton.tsx'
import { SecondaryPageHeader } from './SecondaryPageHeader.tsx'

// Without this, controls of earlier cases would stay in the document and the search for "返回" could
// find several.
afterEach(cleanup)

// Callers hand over `routeNavigator.back`, whose first argument is a number of pages.
test.each([
  ['header', (back: () => void) => <SecondaryPageHeader title="订单" onBack={back} />],
  ['floating button', (back: () => void) => <FloatingBackButton onBack={back} />],
  ['chat bar', (back: () => void) => <ChatTopBar title="师兄" voiceOn onBack={back} onMenu={vi.fn()} />],
  ['row', (back: () => void) => <ListRow label="返回" onClick={back} />],
  ['notice', (back: () => void) => <ConfirmDialog visible title="已歇" cancelLabel="返回" onClose={back} />],
  [
    'confirmation',
    (back: () => void) => <ConfirmDialog visible title="已歇" confirmLabel="返回" onConfirm={back} />,
  ],
])('the %s goes back without handing on its event', (_name, page) => {
  const back = vi.fn()
  render(page(back))
  // The query answers null when no label matches, so the search can go on to visible text;
  // getByText throws if that fails too.
  fireEvent.click(screen.queryByLabelText('返回') ?? screen.getByText('返回'))
  // One call with an empty argument list. A click event passed along would show up inside the
  // inner array.
  expect(back.mock.calls).toEqual([[]])
})

test('a button answers a tap once, a disabled one never', () => {
  const tap = vi.fn()
  const button = (disabled: boolean) => (
    <Button variant="primary" disabled={disabled} onClick={tap}>
      确定
    </Button>
  )
  const { rerender } = render(button(true))
  fireEvent.click(screen.getByText('确定'))
  expect(tap).not.toHaveBeenCalled()
  rerender(button(false))
  fireEvent.click(screen.getByText('确定'))
  // The same spy served both renders, so this single call also confirms that the disabled tap
  // added none.
  expect(tap.mock.calls).toEqual([[]])
})

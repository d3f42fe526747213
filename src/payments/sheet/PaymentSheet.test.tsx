/*
 * Tests the sheet together with a small page that owns stage and quantity, as the sheet itself
 * only reports what happens. Fake timers drive the stall limits and the exit delay, and moveApp
 * puts the app in front or behind. The short helpers find elements by the test id prefix that the
 * sheet's parts share.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react'
import { type ComponentProps, useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { presentation } from '@/shared/payments/testing/samplePayment.ts'
import { moveApp } from '../testing/passTime.ts'
import { type CashierStage, stallCashierStage } from './cashierStage.ts'
import { PaymentSheet } from './PaymentSheet.tsx'

type SheetProps = ComponentProps<typeof PaymentSheet>

beforeEach(() => vi.useFakeTimers())
// The order matters: the sheet is unmounted while the fake timers are still in place, and the app
// is put back in front so that the next test starts from there.
afterEach(() => {
  cleanup()
  moveApp('visible')
  vi.useRealTimers()
})

const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms))
const part = (name: string) => screen.getByTestId(`payment-sheet.${name}`)
/**
 * Queries instead of getting, since a get throws when the element is absent.
 */
const has = (name: string) => screen.queryByTestId(`payment-sheet.${name}`) !== null

interface PageProps extends Partial<SheetProps> {
  first: CashierStage
  onChange(quantity: number): void
}

/** A page that sells up to ten cards. */
function PageWithSheet({ first, onChange, ...props }: PageProps) {
  const [stage, setStage] = useState(first)
  // One below the maximum of ten, so that a single step reaches the limit.
  const [value, setValue] = useState(9)
  const change = (next: number) => {
    onChange(next)
    setValue(next)
  }
  return (
    <PaymentSheet
      stage={stage}
      payload={presentation}
      offer={{ name: '合盘卡', sub: '1 张', emblem: '合', emblemColor: '#000' }}
      success={{ note: '已到账', actions: [] }}
      quantity={{ value, onChange: change }}
      onPay={() => {}}
      onRetry={() => setStage('method')}
      onClose={() => {}}
      onStalled={() => setStage(stallCashierStage)}
      {...props}
    />
  )
}

/**
 * The given props are spread last and win over the spies, which in turn replace the page's own
 * empty handlers.
 */
function openSheet(first: CashierStage, props: Partial<SheetProps> = {}) {
  const calls = { onPay: vi.fn(), onClose: vi.fn(), onSuccessDismiss: vi.fn(), onChange: vi.fn() }
  render(<PageWithSheet first={first} {...calls} {...props} />)
  return calls
}

test('a running payment can’t be closed, and gives its user free after half a minute in front', () => {
  const { onClose } = openSheet('waiting')
  // Tries the three ways out: mask, close button and Escape.
  const tryToClose = () => {
    fireEvent.click(part('mask'))
    fireEvent.click(part('close'))
    fireEvent.keyDown(document.body, { key: 'Escape' })
  }
  tryToClose()
  // One millisecond short of the 20 seconds allowed for waiting. The ten minutes in the background
  // then add nothing, so the single millisecond after the return is what moves the stage.
  wait(19_999)
  act(() => moveApp('hidden'))
  wait(600_000)
  act(() => moveApp('visible'))
  expect(has('waiting')).toBe(true)
  wait(1)
  expect(has('confirming')).toBe(true)
  tryToClose()
  wait(10_000)
  expect(has('manual')).toBe(true)
  expect(onClose).not.toHaveBeenCalled()

  fireEvent.click(part('action.我知道了'))
  // A second attempt during the exit must neither restart the 280 ms nor call onClose again.
  fireEvent.click(part('mask'))
  wait(279)
  expect(onClose).not.toHaveBeenCalled()
  wait(1)
  expect(onClose).toHaveBeenCalledOnce()
})

test('a success is closed by its own way out', () => {
  const { onClose, onSuccessDismiss } = openSheet('success')
  fireEvent.click(part('action.完成'))
  wait(280)
  // The counts stand in the order onClose, onSuccessDismiss: only the second is called.
  expect([onClose, onSuccessDismiss].map(call => call.mock.calls.length)).toEqual([0, 1])
})

test('who failed can pay again at once', () => {
  openSheet('fail')
  fireEvent.click(part('action.重新支付'))
  // No time passes before this check, because a retry keeps the sheet open and skips the exit
  // delay.
  expect(has('pay')).toBe(true)
})

test.each([
  { amountText: '19.90', shown: '¥19.90' },
  { amountText: '$68', shown: '$68' },
  { amountText: '免费', shown: '免费' },
])('the price "$amountText" reads $shown', ({ amountText, shown }) => {
  openSheet('method', { payload: { ...presentation, amountText } })
  expect(part('amount').textContent).toBe(shown)
})

test('a button that can’t be pressed does nothing', () => {
  const { onPay } = openSheet('method', { payDisabledReason: '暂时不能购买' })
  fireEvent.click(part('pay'))
  expect(part('pay-disabled-reason').textContent).toBe('暂时不能购买')
  expect(onPay).not.toHaveBeenCalled()
})

test('one to ten are sold, whatever is typed', () => {
  const { onChange } = openSheet('method')
  const field = part('quantity-value') as HTMLInputElement
  const type = (value: string) => {
    fireEvent.focus(field)
    fireEvent.change(field, { target: { value } })
    fireEvent.blur(field)
  }
  // From a value of 9, the first three hold no usable number and fall back to 9, and the last is 9
  // already. No change, so no call.
  for (const text of ['0', '', 'abc', '9']) type(text)
  expect(onChange).not.toHaveBeenCalled()
  type('25')
  fireEvent.click(part('quantity-increase'))
  fireEvent.click(part('quantity-decrease'))
  // "25" is cut to 10. The increase button is then disabled, as 11 is too many, and the decrease
  // gives 9.
  expect(onChange.mock.calls.flat()).toEqual([10, 9])
  expect(has('offer-sub')).toBe(false)
})

test('two ways to pay are a choice, one is a fact', () => {
  const methods = ['a', 'b'].map(previewFingerprint => ({ previewFingerprint, presentation }))
  const onSelectPaymentMethod = vi.fn()
  openSheet('method', { paymentMethods: methods, onSelectPaymentMethod })
  // No fingerprint is passed, so the first method counts as chosen.
  expect(part('channel-option.a').getAttribute('aria-checked')).toBe('true')
  fireEvent.click(part('channel-option.b'))
  expect(onSelectPaymentMethod).toHaveBeenCalledExactlyOnceWith(methods[1])
})

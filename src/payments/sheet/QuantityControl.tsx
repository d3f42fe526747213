/*
 * Lets the user set a quantity by buttons or by typing. The page owns the number; while the field
 * is being edited, a local draft stands in for it. Both ways end in commit, which drops the draft
 * and reports only a real change, so the field then shows whatever value the page gives back.
 */
import { useState } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

export const MIN_PURCHASE_QUANTITY = 1
export const MAX_PURCHASE_QUANTITY = 10

export interface QuantityControlProps {
  /** What is counted, for those who don't see it. */
  label?: string
  value: number
  onChange(value: number): void
  disabled?: boolean
  /** The new quantity is being priced. */
  pending?: boolean
}

export function QuantityControl({
  label = '数量',
  value,
  onChange,
  disabled,
  pending,
}: QuantityControlProps) {
  /** Null while nobody types. */
  const [typed, setTyped] = useState<string | null>(null)
  // The number that the draft stands for. The buttons step from it, and leaving the field commits
  // it. With a value of 9, an emptied field counts as 9.
  const quantity = parseQuantityInput(typed ?? String(value), value)
  const isBlocked = disabled === true || pending === true

  function commit(next: number) {
    setTyped(null)
    if (next !== value) onChange(next)
  }

  const stepper = (name: 'decrease' | 'increase', next: number) => {
    // A step out of range disables its button: at 10 the next would be 11, at 1 it would be 0.
    const isOff = isBlocked || next < MIN_PURCHASE_QUANTITY || next > MAX_PURCHASE_QUANTITY
    return (
      <button
        type="button"
        aria-label={name === 'decrease' ? '减少' : '增加'}
        disabled={isOff}
        onClick={() => commit(next)}
        className={classNames('tap-area relative size-28 text-16 text-ink', isOff && 'opacity-30')}
        {...testIdProps(`payment-sheet.quantity-${name}`)}
      >
        {name === 'decrease' ? '−' : '＋'}
      </button>
    )
  }

  return (
    <div
      className="flex shrink-0 items-center rounded-full border border-hair"
      {...testIdProps('payment-sheet.quantity')}
    >
      {stepper('decrease', quantity - 1)}
      <input
        className="tv-payment-quantity-input w-28 bg-transparent text-center font-ui text-15 text-ink tabular-nums outline-none"
        aria-label={label}
        inputMode="numeric"
        enterKeyHint="done"
        maxLength={2}
        disabled={isBlocked}
        value={typed ?? String(value)}
        onFocus={() => setTyped(String(value))}
        onChange={event => setTyped(sanitizeQuantityInput(event.target.value))}
        onBlur={() => commit(quantity)}
        onKeyDown={event => event.key === 'Enter' && event.currentTarget.blur()}
        {...testIdProps('payment-sheet.quantity-value')}
      />
      {stepper('increase', quantity + 1)}
    </div>
  )
}

/** At most two digits, and no more than can be bought. */
export function sanitizeQuantityInput(text: string): string {
  // Drops what isn't a digit before cutting to two: "1a2" becomes "12" and then "10", while "a5"
  // gives "5". An empty text stays empty, so the field can be cleared while typing.
  const digits = text.replace(/\D/g, '').slice(0, 2)
  return Number(digits) > MAX_PURCHASE_QUANTITY ? String(MAX_PURCHASE_QUANTITY) : digits
}

export function parseQuantityInput(text: string, fallback: number): number {
  // An empty text converts to 0, so it falls below the minimum just like "0", and the fallback is
  // returned.
  const quantity = Number(sanitizeQuantityInput(text))
  return quantity >= MIN_PURCHASE_QUANTITY ? quantity : fallback
}

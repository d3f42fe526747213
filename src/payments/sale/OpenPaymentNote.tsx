/*
 * Puts a short note on the page about a payment that is still open, worded one way for `stale` and
 * another for what else is not `none`. It draws nothing while a sale is there.
 */
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { CASHIER_TEXTS } from '../sheet/cashierTexts.ts'
import type { PricedSale } from './PricedSale.ts'
import type { useSale } from './useSale.ts'

type Cashier = Pick<ReturnType<typeof useSale<object, PricedSale>>, 'sale' | 'resumed'>

interface OpenPaymentNoteProps {
  cashier: Cashier
  className?: string
  testId: string
}

/** Nobody shall pay twice because what they paid for takes its time. The sheet says it itself. */
export function OpenPaymentNote({ cashier: { sale, resumed }, className, testId }: OpenPaymentNoteProps) {
  // Closing the sheet over a running payment makes `sale` null and `resumed` 'open' in `useSale`,
  // so the note appears just then.
  if (sale || resumed === 'none') return null
  const isStale = resumed === 'stale'
  return (
    <div
      className={classNames(
        'text-pretty text-center font-body text-13 text-ink-soft leading-[1.7]',
        className,
      )}
      {...testIdProps(testId)}
    >
      <p className="text-ink">{isStale ? CASHIER_TEXTS.confirmingStaleText : CASHIER_TEXTS.confirmingText}</p>
      <p className="whitespace-pre-line">
        {isStale ? CASHIER_TEXTS.confirmingStaleHint : CASHIER_TEXTS.confirmingHint}
      </p>
    </div>
  )
}

/*
 * Draws the report card allowance as a summary line that unfolds into its rows. The texts arrive
 * finished from `reportCardAllowance`; the only thing decided here is whether the rows are open.
 */
import { useState } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { reportCardAllowance } from './reportCardAllowance.ts'

/** The report cards that come with the membership. */
export function GiftCardAllowance({
  allowance,
}: {
  /**
   * The null that `reportCardAllowance` may return is excluded by type, so the caller must check
   * before drawing this. Row labels double as React keys and have to differ from each other.
   */
  allowance: NonNullable<ReturnType<typeof reportCardAllowance>>
}) {
  // Starts folded. The rows are left out of the tree while it is false, not just hidden, and the
  // choice is lost when the component unmounts.
  const [isOpen, setIsOpen] = useState(false)
  return (
    <div
      className="mt-20 rounded-card border border-hair bg-paper-card px-16 font-body"
      {...testIdProps('credits.gift-cards')}
    >
      <button
        type="button"
        aria-expanded={isOpen}
        className="flex w-full items-center gap-6 py-14 text-left text-14"
        onClick={() => setIsOpen(!isOpen)}
        {...testIdProps('credits.gift-cards.summary')}
      >
        <span className="text-ink">{allowance.title}</span>
        <span className={classNames('flex transition-transform', isOpen && 'rotate-90')}>
          <Icon name="chevron-right" size={14} color="ink-faint" />
        </span>
        <span className="ml-auto text-ink-soft tabular-nums">{allowance.summaryText}</span>
      </button>
      {isOpen && (
        <dl className="border-hair-soft border-t py-6">
          {allowance.rows.map(({ label, valueText, muted }) => (
            <div
              key={label}
              className={classNames(
                'flex justify-between py-6 text-13 tabular-nums',
                muted ? 'text-ink-faint' : 'text-ink-soft',
              )}
            >
              <dt>{label}</dt>
              <dd>{valueText}</dd>
            </div>
          ))}
        </dl>
      )}
    </div>
  )
}

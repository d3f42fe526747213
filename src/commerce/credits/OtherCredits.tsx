/*
 * Draws the credits that don't come from a subscription: their total, a button to buy more, and a
 * breakdown that unfolds between the heading and the total. The figures and sentences are worked
 * out from the summary by `nonSubscriptionCredits`, and this component only adds the open state.
 * Buying is left to the parent through `onBuy`, while the link to the ledger navigates from here.
 */
import { useState } from 'react'
import type { CreditsSummary } from '@/api/commerce/parseCredits.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CREDITS_LEDGER_PAGE_PATH } from '@/shared/pagePaths.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { CreditsLink } from './CreditsLink.tsx'
import { nonSubscriptionCredits } from './nonSubscriptionCredits.ts'

/** Credits that were bought, given or earned. */
export function OtherCredits({ summary, onBuy }: { summary: CreditsSummary; onBuy(): void }) {
  // Closed at first and kept only while the section is mounted. It drives the turned chevron, the
  // `aria-expanded` value and the breakdown together, so these can't disagree.
  const [isTipOpen, setIsTipOpen] = useState(false)
  // Computed afresh on each render, so the total and its breakdown come from the same summary and
  // change together when a new one arrives. Each row's label is its React key and must be unique
  // among the rows. An empty annotation draws no brackets.
  const { totalText, tipRows, orderSentence } = nonSubscriptionCredits(summary)

  return (
    <section className="mt-28 border-hair border-t pt-24">
      <div className="flex items-center gap-6">
        <h2 className="font-body text-17 text-ink">非订阅积分</h2>
        <button
          type="button"
          aria-label="积分组成"
          aria-expanded={isTipOpen}
          className="tap-area relative flex"
          onClick={() => setIsTipOpen(!isTipOpen)}
          {...testIdProps('credits.nonsub-tip-toggle')}
        >
          <span className={classNames('flex transition-transform duration-200', isTipOpen && 'rotate-180')}>
            <Icon name="chevron-down" size={16} color="ink-faint" />
          </span>
        </button>
        <button
          type="button"
          className="tv-button-capsule tap-area relative ml-auto rounded-btn px-16 py-6 font-body text-13"
          onClick={onBuy}
          {...testIdProps('credits.buy')}
        >
          购买
        </button>
      </div>
      {isTipOpen && (
        <div className="mt-14 rounded-card border border-hair bg-paper-card p-16 font-body text-13 text-ink-soft">
          {tipRows.map(({ label, annotation, amountText }) => (
            <div key={label} className="flex justify-between gap-12 py-4">
              <span>
                {label}
                {annotation && <span className="text-ink-faint">（{annotation}）</span>}
              </span>
              <span className="text-ink tabular-nums">{amountText}</span>
            </div>
          ))}
          <p className="mt-10 border-hair-soft border-t pt-12 text-justify leading-[1.8]">{orderSentence}</p>
        </div>
      )}
      <div className="mt-12 flex items-end justify-between">
        <span
          className="font-ui text-32 text-ink tabular-nums leading-tight"
          {...testIdProps('credits.nonsub-total')}
        >
          {totalText}
        </span>
        <CreditsLink
          label="积分入账"
          onTap={() => routeNavigator.push(CREDITS_LEDGER_PAGE_PATH)}
          testId="credits.ledger-entry"
        />
      </div>
    </section>
  )
}

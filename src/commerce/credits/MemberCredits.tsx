/*
 * Draws the membership part of the credits page from a prepared card. Its `kind` picks between two
 * layouts: an invitation to subscribe, or the plan with its used credits, expiry and optional
 * allowance. Numbers and labels come finished in the card, so this code only arranges them and
 * opens pages. The invitation button and the plan header both call the same `onOpenMembership`.
 */
import { useState } from 'react'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { CREDITS_SUBLOG_PAGE_PATH } from '@/shared/pagePaths.ts'
import { Button } from '@/ui/Button.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { CreditsLink } from './CreditsLink.tsx'
import { GiftCardAllowance } from './GiftCardAllowance.tsx'
import type { MemberCreditsCard } from './memberCreditsCard.ts'
import type { reportCardAllowance } from './reportCardAllowance.ts'

interface MemberCreditsProps {
  card: MemberCreditsCard
  /**
   * Null leaves the gift card block out. The page passes null while the balance hasn't loaded, and
   * `reportCardAllowance` may give it too.
   */
  allowance: ReturnType<typeof reportCardAllowance>
  onOpenMembership(): void
}

/** The credits of the membership, or the way to one. */
export function MemberCredits({ card, allowance, onOpenMembership }: MemberCreditsProps) {
  // Returning here narrows the card for the rest of the function, which is why `UsedCredits` below
  // can be given it without a cast.
  if (card.kind === 'none') {
    return (
      <section>
        <div className="flex items-baseline justify-between font-body">
          <h2 className="text-17 text-ink">订阅积分</h2>
          <span className="text-14 text-ink-soft">未订阅</span>
        </div>
        <Button
          variant="primary"
          size="tall"
          className="mt-20 w-full"
          onClick={onOpenMembership}
          data-testid="credits.subscribe"
        >
          {card.ctaLabel}
        </Button>
        <p className="mt-10 text-center font-body text-13 text-ink-soft">{card.ctaSub}</p>
      </section>
    )
  }
  return (
    <section>
      <button
        type="button"
        className="flex w-full items-center gap-10 text-left"
        onClick={onOpenMembership}
        {...testIdProps('credits.membership')}
      >
        <h2 className="font-body text-17 text-ink">订阅积分</h2>
        <span className="min-w-0 flex-1 truncate font-body text-14 text-ink-soft">{card.planLabel}</span>
        <span className="tv-button-capsule rounded-btn px-16 py-6 font-body text-13">{card.pillLabel}</span>
      </button>
      <UsedCredits card={card} />
      <div className="mt-10 flex items-center justify-between">
        <span className="font-body text-13 text-ink-soft tabular-nums">{card.expiryLine}</span>
        <CreditsLink
          label="订阅记录"
          onTap={() => routeNavigator.push(CREDITS_SUBLOG_PAGE_PATH)}
          testId="credits.sublog-entry"
        />
      </div>
      {allowance && <GiftCardAllowance allowance={allowance} />}
    </section>
  )
}

/**
 * Takes only the active kind, since the other one has no used or total amounts to draw.
 */
function UsedCredits({ card }: { card: Extract<MemberCreditsCard, { kind: 'active' }> }) {
  // The figure starts as a percentage, and a tap switches it to used over total and back. The bar
  // ignores this choice and always follows `usedPct`: 35 fills 35% of the track in either view. A
  // value above 100 would be cut off by the track's hidden overflow.
  const [isPercentage, setIsPercentage] = useState(true)
  return (
    <>
      <div className="mt-18 flex items-baseline justify-between">
        <span className="font-body text-14 text-ink-soft">本月已用</span>
        <button
          type="button"
          className="tap-area relative font-ui text-15 text-ink tabular-nums"
          onClick={() => setIsPercentage(!isPercentage)}
          {...testIdProps('credits.used')}
        >
          {isPercentage ? (
            card.usedPctText
          ) : (
            <>
              {card.usedWanText} <span className="text-ink-faint">/ {card.totalWanText}</span>
            </>
          )}
        </button>
      </div>
      <div className="mt-10 h-4 overflow-hidden rounded-full bg-hair">
        <div className="h-full rounded-full bg-cinnabar" style={{ width: `${card.usedPct}%` }} />
      </div>
    </>
  )
}

/*
 * Draws what a user short of credits can act on: a card after a question that went unanswered, a
 * pill when the balance runs low, and a sheet that explains credits. The parent decides through
 * `signal` and `reminder` which of the first two appear, and both may stand at once. Their buttons
 * lead to the recharge page or the subscription page, or open the sheet. The default export is
 * what lets `useLateComponent` load this code late.
 */
import { useState } from 'react'
import type { QuotaUpsell } from '@/chat/engine/messages/quotaUpsell.ts'
import { AboutCreditsSheet } from '@/commerce/credits/AboutCreditsSheet.tsx'
import { useFreshCredits } from '@/commerce/credits/useFreshCredits.ts'
import { prefetchCreditPackOffers } from '@/payments/context/prefetchCreditPackOffers.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { RECHARGE_PAGE_PATH, SUBSCRIPTION_PAGE_PATH } from '@/shared/pagePaths.ts'
import { type LowBalanceReminder, lowBalanceReminderText } from '@/shared/payments/lowBalanceReminder.ts'
import { forgetReminders } from '@/state/hooks/reminderQuery.ts'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { QuotaInterceptCard } from './QuotaInterceptCard.tsx'

const goToSubscription = () => routeNavigator.push(SUBSCRIPTION_PAGE_PATH)

/**
 * The offers are requested before the page changes, and nobody waits for them, so a slow request
 * doesn't hold up the navigation.
 */
function goToRecharge() {
  void prefetchCreditPackOffers()
  routeNavigator.push(RECHARGE_PAGE_PATH)
}

interface CreditNoticesProps {
  /** A question wasn't answered for want of credits. */
  signal: QuotaUpsell | null
  /** They soon run out. */
  reminder: LowBalanceReminder | null
  onReminderTap: () => void
}

/** What the user can do about their credits. */
export default function CreditNotices({ signal, reminder, onReminderTap }: CreditNoticesProps) {
  // The sheet is drawn outside the `signal` condition, so it stays open even if the card that
  // opened it goes away.
  const [isExplaining, setIsExplaining] = useState(false)
  return (
    <>
      {signal && (
        <QuotaInterceptCard
          signal={signal}
          onPrimary={signal.primaryAction === 'recharge' ? goToRecharge : goToSubscription}
          onSecondary={goToRecharge}
          onAbout={() => setIsExplaining(true)}
        />
      )}
      {reminder && (
        <LowBalanceReminderPill
          reminder={reminder}
          onTap={() => {
            // The parent hears of the tap before the navigation starts, whichever page it leads
            // to.
            onReminderTap()
            if (reminder.direction === 'recharge') goToRecharge()
            else goToSubscription()
          }}
        />
      )}
      <AboutCreditsSheet open={isExplaining} onClose={() => setIsExplaining(false)} />
    </>
  )
}

interface LowBalanceReminderPillProps {
  reminder: LowBalanceReminder
  onTap: () => void
}

function LowBalanceReminderPill({ reminder, onTap }: LowBalanceReminderPillProps) {
  // Called in the pill and not in `CreditNotices`, so that it runs just while a reminder is on
  // show.
  useFreshCredits(forgetReminders)
  return (
    <div className="flex justify-center px-14 pt-18" {...testIdProps('chat.low-balance-reminder')}>
      <button
        type="button"
        className="tv-low-balance-pill tap-area relative flex max-w-full animate-rise-in cursor-pointer items-center gap-4 rounded-full border border-hair bg-paper-card py-7 pr-10 pl-16 font-chat text-13 text-ink-soft active:bg-paper-3"
        onClick={onTap}
      >
        <span className="truncate">{lowBalanceReminderText(reminder)}</span>
        <Icon name="chevron-right" size={14} color={chromeTones.muted} className="shrink-0" />
      </button>
    </div>
  )
}

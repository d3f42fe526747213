import { useEffect, useState } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { quotaUpsellFromPrecheck } from '@/chat/engine/messages/quotaUpsell.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { AboutCreditsSheet } from '@/commerce/credits/AboutCreditsSheet.tsx'
import { prefetchCreditPackOffers } from '@/payments/context/prefetchCreditPackOffers.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { RECHARGE_PAGE_PATH, SUBSCRIPTION_PAGE_PATH } from '@/shared/pagePaths.ts'
import { type LowBalanceReminder, lowBalanceReminderText } from '@/shared/payments/lowBalanceReminder.ts'
import { chromeTones } from '@/ui/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { QuotaInterceptCard } from './QuotaInterceptCard.tsx'

const goToSubscription = () => routeNavigator.push(SUBSCRIPTION_PAGE_PATH)

function goToRecharge() {
  void prefetchCreditPackOffers()
  routeNavigator.push(RECHARGE_PAGE_PATH)
}

/** A question wasn't answered for want of credits, or they soon run out. */
export default function CreditNotices() {
  const errorCode = useChatStore(({ chat }) => chat.errorCode)
  const errorVars = useChatStore(({ chat }) => chat.errorVars)
  const signal = quotaUpsellFromPrecheck(errorCode, errorVars)
  const { reminder, dismiss } = useLowBalanceReminder()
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
            dismiss()
            if (reminder.direction === 'recharge') goToRecharge()
            else goToSubscription()
          }}
        />
      )}
      <AboutCreditsSheet open={isExplaining} onClose={() => setIsExplaining(false)} />
    </>
  )
}

/** Asked for after each answer, and gone with the next question. */
function useLowBalanceReminder() {
  const status = useChatStore(({ chat }) => chat.status)
  const [reminder, setReminder] = useState<LowBalanceReminder | null>(null)
  useEffect(() => {
    if (status === 'sending') setReminder(null)
    if (status !== 'done') return
    let isCurrent = true
    quietCommerceClient
      .getLowBalanceReminder()
      .then(answer => isCurrent && setReminder(answer.reminder ?? null))
      .catch(error => console.warn('[chat] getLowBalanceReminder 失败,不出提醒条', error))
    return () => {
      isCurrent = false
    }
  }, [status])
  return { reminder, dismiss: () => setReminder(null) }
}

interface LowBalanceReminderPillProps {
  reminder: LowBalanceReminder
  onTap: () => void
}

const LowBalanceReminderPill = ({ reminder, onTap }: LowBalanceReminderPillProps) => (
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

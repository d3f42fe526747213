import { lowBalanceReminderText } from '@/shared/payments/lowBalanceReminder.ts'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { renewalNotice } from './renewalNotice.ts'
import { useCreditsReminder } from './useCreditsReminder.ts'

interface CreditsReminderBannerProps {
  onOpenMembership(): void
  onBuyCredits(): void
}

/** Draws nothing while there is nothing to remind of. */
export function CreditsReminderBanner({ onOpenMembership, onBuyCredits }: CreditsReminderBannerProps) {
  const { reminder, follow } = useCreditsReminder()
  if (!reminder) return null

  const look =
    'mb-20 flex w-full items-center gap-12 rounded-card border border-hair bg-paper-card px-16 py-12 text-left font-body text-14 leading-[1.6]'
  if (reminder.kind === 'low_balance') {
    const { lowBalance } = reminder
    return (
      <button
        type="button"
        className={`${look} text-ink-soft`}
        onClick={() => {
          follow()
          if (lowBalance.direction === 'recharge') onBuyCredits()
          else onOpenMembership()
        }}
        {...testIdProps('credits.low-balance-reminder')}
      >
        {lowBalanceReminderText(lowBalance)}
      </button>
    )
  }

  const { text, tone, action } = renewalNotice(reminder.renewal)
  return (
    <button
      type="button"
      disabled={!action}
      className={classNames(look, tone === 'notice' ? 'text-ink-soft' : 'text-cinnabar-d')}
      onClick={() => {
        follow()
        onOpenMembership()
      }}
      {...testIdProps('credits.renewal-reminder')}
    >
      <span className="flex-1 text-pretty">{text}</span>
      {action && (
        <span className="shrink-0 text-cinnabar-d underline underline-offset-4">{action.label}</span>
      )}
    </button>
  )
}

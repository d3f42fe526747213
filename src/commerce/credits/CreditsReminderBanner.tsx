/*
 * Shows at most one reminder, as a button across the full width. A low balance takes precedence
 * over a renewal notice, which is looked at only when the former is absent. A tap first reports
 * the reminder as followed, then opens the page it points to.
 */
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
  const { renewal, lowBalance } = useCreditsReminder()
  const look =
    'mb-20 flex w-full items-center gap-12 rounded-card border border-hair bg-paper-card px-16 py-12 text-left font-body text-14 leading-[1.6]'
  if (lowBalance.reminder) {
    // Read outside the click handler, so the tap goes by the reminder that was drawn. 'recharge'
    // leads to buying credits, any other direction to the membership.
    const { direction } = lowBalance.reminder
    return (
      <button
        type="button"
        className={`${look} text-ink-soft`}
        onClick={() => {
          lowBalance.follow()
          if (direction === 'recharge') onBuyCredits()
          else onOpenMembership()
        }}
        {...testIdProps('credits.low-balance-reminder')}
      >
        {lowBalanceReminderText(lowBalance.reminder)}
      </button>
    )
  }

  if (!renewal.reminder) return null
  // A notice without an action is drawn as a disabled button: the text stays readable, but a tap
  // neither follows the reminder nor navigates.
  const { text, tone, action } = renewalNotice(renewal.reminder)
  return (
    <button
      type="button"
      disabled={!action}
      className={classNames(look, tone === 'notice' ? 'text-ink-soft' : 'text-cinnabar-d')}
      onClick={() => {
        renewal.follow()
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

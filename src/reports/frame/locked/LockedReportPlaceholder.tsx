/*
 * Draws the card shown instead of a locked report: its title, the subject and date if known, and
 * the next step. `NextStep` picks one of three things, in this order: a note that unlocking is
 * under way, a note that a payment is being confirmed, or the button to unlock. The card starts
 * and tracks no payment itself; the stage and `busy` come from the caller, and taps go back
 * through callbacks.
 */
import type { ReportUnlock } from '@/commerce/reportCards/useReportUnlock.ts'
import { Icon } from '@/ui/Icon.tsx'
import { noDoubleTap } from '@/ui/layers/doubleTaps.ts'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { formatReportDate } from './formatReportDate.ts'
import type { LockedReportSummary } from './lockedReportInfo.ts'

interface LockedReportPlaceholderProps {
  info: LockedReportSummary
  onUnlock: () => void
  busy: boolean
  /**
   * Left out, it counts as 'idle', which leads to the unlock button.
   */
  paymentRecoveryStage?: ReportUnlock['recoveryStage']
  onPaymentRecoveryDismiss?: () => void
}

const tid = (part: string) => testIdProps(`report.locked-placeholder.${part}`)

/** Stands in the place of a report that isn't unlocked yet, and offers to unlock it. */
export function LockedReportPlaceholder(props: LockedReportPlaceholderProps) {
  const { title, subjectLabel, generatedAt } = props.info
  // An empty string for a missing or unreadable time, in which case the line is left out.
  const date = formatReportDate(generatedAt)
  return (
    <div className="flex flex-1 items-center justify-center px-24 py-80">
      <section
        className="flex w-full max-w-300 flex-col items-center rounded-20 border border-hair bg-paper-card px-24 pt-32 pb-24 text-center font-body shadow-paper"
        {...testIdProps('report.locked-placeholder')}
      >
        <Icon name="lock-closed" color="cinnabar" size={26} />
        <h1 className="mt-14 text-balance font-brush text-24 text-ink leading-[1.4]">{title}</h1>
        {subjectLabel && (
          <p className="mt-6 text-14 text-ink-soft" {...tid('subject')}>
            {subjectLabel}
          </p>
        )}
        {date && <p className="mt-4 text-13 text-ink-faint tabular-nums">{date}</p>}
        <p className="mt-20 w-full border-hair-soft border-t pt-18 text-14 text-ink-soft leading-[1.8]">
          这份解读尚未解锁
          <span className="block text-13 text-ink-faint">
            <Phrases>排出的盘照常可看,老师的解读需解锁后阅读</Phrases>
          </span>
        </p>
        <div className="mt-22 w-full">
          <NextStep {...props} />
        </div>
      </section>
    </div>
  )
}

function NextStep({
  info: { title, accessStatus },
  onUnlock,
  busy,
  paymentRecoveryStage = 'idle',
  onPaymentRecoveryDismiss,
}: LockedReportPlaceholderProps) {
  // Comes first, so a report already being unlocked shows this note whatever the payment stage
  // says. Other states, a missing one among them, go on to the checks below.
  if (accessStatus === 'unlocking') {
    return (
      <p className="rounded-btn bg-paper-2 px-12 py-12 text-14 text-ink-soft" {...tid('unlocking')}>
        正在解锁，稍后刷新查看
      </p>
    )
  }
  // Every stage but 'idle' takes the place of the unlock button, so no second purchase can be
  // started from here while one is being confirmed. The longer text belongs to 'stale' alone, and
  // the button to dismiss it needs a handler as well.
  if (paymentRecoveryStage !== 'idle') {
    const isStale = paymentRecoveryStage === 'stale'
    return (
      <div className="rounded-16 bg-paper-2 px-14 py-12 text-14 text-ink-soft" {...tid('payment-recovery')}>
        {isStale ? '确认时间比平时长' : '支付确认中'}
        {isStale && (
          <p className="mt-4 text-12 text-ink-faint leading-[1.7]">
            <Phrases>若已扣款，权益到账后会自动更新，可稍后回来查看。</Phrases>
          </p>
        )}
        {isStale && onPaymentRecoveryDismiss && (
          <button
            type="button"
            className="tap-area relative mt-8 text-13 text-cinnabar-d"
            onClick={onPaymentRecoveryDismiss}
            {...tid('payment-recovery-dismiss')}
          >
            知道了，稍后再看
          </button>
        )}
      </div>
    )
  }
  return (
    <button
      type="button"
      disabled={busy}
      className="tv-quota-primary tv-button-primary min-h-44 w-full rounded-btn px-12 text-15 tracking-wide transition-transform active:enabled:scale-97 disabled:opacity-55"
      onClick={onUnlock}
      {...tid('cta')}
      {...noDoubleTap}
    >
      解锁完整{title}
    </button>
  )
}

/*
 * Draws one report as a single wide button: state icon, type, title, a line with name and date,
 * and a hint of what a tap does. Locked and unlocked rows differ in icon, hint, test id and the
 * guard against double taps, but call the same onOpen. The row holds no state and leaves it to its
 * parent what opening means.
 */
import type { ReportListRow } from '@/shared/reports/reportListItems.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'
import { noDoubleTap } from '@/ui/layers/doubleTaps.ts'
import { Phrases } from '@/ui/Phrases.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface ReportRowProps {
  report: ReportListRow
  /** Names the person where the list doesn't. */
  showSubject: boolean
  /**
   * Only makes the unlock label pulse; the button isn't disabled, so the parent has to ignore
   * further taps.
   */
  isUnlocking: boolean
  /**
   * Called for locked rows too.
   */
  onOpen: () => void
}

export function ReportRow({ report, showSubject, isUnlocking, onOpen }: ReportRowProps) {
  // A discarded report is faded and labelled but can still be tapped.
  const { title, dateText, isDiscarded, reportType, locked } = report
  // May be false, undefined or an empty string; the filter below drops all three, so the dot
  // between name and date appears only when both exist.
  const subjectName = showSubject && report.subjectName?.trim()
  // Spreading false adds no props, which leaves an unlocked row without the double-tap guard.
  return (
    <button
      type="button"
      className="flex w-full items-center gap-10 border-hair-soft border-b py-16 text-left last:border-b-0"
      onClick={onOpen}
      {...testIdProps(locked ? 'report-list.row-locked' : 'report-list.row-open')}
      {...(locked && noDoubleTap)}
    >
      <span className="flex w-20 shrink-0 justify-center">
        {locked ? (
          <Icon name="lock-closed" color="cinnabar" size={13} strokeWidth={1.9} />
        ) : (
          <Icon name="check" color="cinnabar" size={14} strokeWidth={3.1} />
        )}
      </span>
      <span className="min-w-0 flex-1">
        <span className="flex items-center gap-8">
          <Icon name={REPORT_TYPE_ICON[reportType]} size={20} className={isDiscarded ? 'opacity-40' : ''} />
          <span
            className={classNames('truncate font-body text-16', isDiscarded ? 'text-ink-faint' : 'text-ink')}
          >
            {title}
          </span>
          {isDiscarded && (
            <span className="shrink-0 rounded-4 border border-hair px-5 py-2 font-ui text-10 text-ink-faint leading-none">
              已废弃
            </span>
          )}
        </span>
        <span className="mt-6 block font-ui text-12 text-ink-faint">
          <Phrases>{[subjectName, dateText].filter(Boolean).join(' · ')}</Phrases>
        </span>
      </span>
      {locked ? (
        <span
          className={classNames(
            'shrink-0 font-body text-13 text-cinnabar',
            isUnlocking && 'animate-ink-pulse',
          )}
        >
          解锁 ›
        </span>
      ) : (
        <Icon name="chevron-right" color="ink-ghost" size={16} className="-mr-4" />
      )}
    </button>
  )
}

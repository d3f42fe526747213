/*
 * Draws one report in the selection list, in one of two shapes. A locked report is a single button
 * that asks for the unlock; an open one has a button to select it and another to read it. The row
 * holds no state: selection and unlocking come in as props, and taps go back through the
 * callbacks.
 */
import { clock } from '@/shared/clock.ts'
import { dayTimeLabel, parseTime } from '@/shared/dateTexts.ts'
import type { ReportListRow } from '@/shared/reports/reportListItems.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'
import { noDoubleTap } from '@/ui/layers/doubleTaps.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

/**
 * The lock decides which props count: a locked row uses isUnlocking and onUnlock, an open one
 * isSelected, onSelect and onOpen.
 */
interface SelectReportRowProps {
  report: ReportListRow
  isSelected: boolean
  isUnlocking: boolean
  onSelect: () => void
  onOpen: () => void
  onUnlock: () => void
}

const ROW = 'flex w-full min-w-0 cursor-pointer items-center gap-12 py-14 text-left'

/** A report to choose; a locked one is unlocked first. */
export function SelectReportRow({
  report,
  isSelected,
  isUnlocking,
  onSelect,
  onOpen,
  onUnlock,
}: SelectReportRowProps) {
  if (report.locked) {
    return (
      <button
        type="button"
        className={`${ROW} border-hair-soft border-b`}
        onClick={onUnlock}
        {...testIdProps('select-report.row-locked')}
        {...noDoubleTap}
      >
        <span className="flex size-22 shrink-0 items-center justify-center">
          <Icon name="lock-closed" color="cinnabar" size={14} strokeWidth={1.9} />
        </span>
        <ReportName report={report} />
        <span className={classNames('shrink-0 text-13 text-cinnabar', isUnlocking && 'animate-ink-pulse')}>
          解锁 ›
        </span>
      </button>
    )
  }
  // The two buttons are siblings in a plain div, since HTML allows no button inside a button; a
  // tap on the second one therefore doesn't select the row.
  return (
    <div
      className="flex items-center gap-10 border-hair-soft border-b"
      {...testIdProps('select-report.row-open')}
    >
      <button
        type="button"
        aria-pressed={isSelected}
        className={ROW}
        onClick={onSelect}
        {...testIdProps('select-report.row-select')}
      >
        <span
          className={classNames(
            'flex size-22 shrink-0 items-center justify-center rounded-full border',
            isSelected ? 'border-cinnabar bg-cinnabar' : 'border-hair',
          )}
        >
          {isSelected && <Icon name="check" color="on-fill" size={13} strokeWidth={3} />}
        </span>
        <ReportName report={report} />
      </button>
      <button
        type="button"
        className="tap-area relative shrink-0 cursor-pointer rounded-full border border-hair px-12 py-4 text-12 text-ink-soft active:bg-paper-3"
        onClick={onOpen}
        {...testIdProps('select-report.row-view')}
      >
        查看
      </button>
    </div>
  )
}

const ReportName = ({ report }: { report: ReportListRow }) => (
  <span className="min-w-0 flex-1">
    <span className="flex items-center gap-8">
      <Icon name={REPORT_TYPE_ICON[report.reportType]} size={20} />
      <span className="truncate text-16 text-ink">{report.title}</span>
    </span>
    <span className="mt-4 block truncate font-ui text-12 text-ink-faint">{subjectDateLabel(report)}</span>
  </span>
)

/**
 * A missing or blank name becomes 我, and a time that parseTime gives no value for is dropped
 * together with its separator. A name of two spaces with no time gives just 我; with a time, 我 ·
 * and the time label. The present comes from the shared clock, not from the system directly.
 */
function subjectDateLabel({ subjectName, generatedAt }: ReportListRow): string {
  const time = parseTime(generatedAt)
  return [subjectName?.trim() || '我', time && dayTimeLabel(time, new Date(clock.now()))]
    .filter(Boolean)
    .join(' · ')
}

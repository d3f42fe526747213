/*
 * Draws one report as a button with its subject, icon, title, date and lock state. It keeps no
 * state: the parent decides what a tap does and which tile is being unlocked.
 */
import type { ReportListRow } from '@/shared/reports/reportListItems.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'
import { noDoubleTap } from '@/ui/layers/doubleTaps.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface ReportTileProps {
  row: ReportListRow
  /**
   * Makes the tag pulse; it doesn't disable the button.
   */
  isUnlocking: boolean
  onClick: () => void
}

/**
 * The double-tap props are added to locked rows only; for the others false is spread, which adds
 * nothing. The title loses the prefix 栖岩 only at its very start, so the same characters further on
 * remain.
 */
export const ReportTile = ({ row, isUnlocking, onClick }: ReportTileProps) => (
  <button
    type="button"
    className="flex min-w-0 flex-col items-center tv-glass-card rounded-12 px-8 pt-8 pb-10 font-keben text-ink leading-[1.4]"
    onClick={onClick}
    {...testIdProps('home.reports.card')}
    {...(row.locked && noDoubleTap)}
  >
    <span className="min-h-14 w-full truncate text-left text-10 text-ink-warm-60">{row.subjectName}</span>
    <span className="mt-4 flex size-32 items-center justify-center rounded-8 bg-report-tile-grad">
      <Icon name={REPORT_TYPE_ICON[row.reportType]} color="ochre" size={20} />
    </span>
    <span className="-mx-6 mt-6 text-balance text-16">{row.title.replace(/^栖岩/, '')}</span>
    <span className="mt-2 text-10 text-ink-warm-50">{row.dateText}</span>
    <span
      className={classNames(
        'mt-6 rounded-4 px-5 text-10 leading-[calc(15*var(--spacing))]',
        row.locked ? 'bg-ink-warm-06 opacity-70' : 'bg-tag-done/6 text-tag-done',
        isUnlocking && 'animate-ink-pulse',
      )}
    >
      {row.locked ? '未解锁' : '已解锁'}
    </span>
  </button>
)

/*
 * Draws the top card of a gift's detail: a coloured status with its time, the cards in the gift,
 * and a closing summary. Wording comes ready-made from the view, while the colour and the pulse
 * are chosen here from the raw status. The caller therefore has to build the view from the same
 * gift it passes in, or text and colour may disagree.
 */
import type { ReportCardGift } from '@/api/commerce/parseReportCardGift.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'
import { PaperCard } from '@/ui/PaperCard.tsx'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { giftDetailView } from './giftDetailView.ts'
import { giftStatusColor } from './giftStatus.ts'

interface GiftStatusCardProps {
  gift: ReportCardGift
  /**
   * Taken from the function's return type, so a field changed there shows up here as a type error.
   */
  view: ReturnType<typeof giftDetailView>
}

export function GiftStatusCard({ gift: { status, items }, view }: GiftStatusCardProps) {
  // Set once on the span around dot and label: the label inherits it and the dot fills itself with
  // the current text colour. The dot pulses just for a gift that waits to be claimed.
  const color = giftStatusColor(status)
  // An empty time text, as an unsent gift has, drops the time span altogether. Items are keyed by
  // report type, so a gift must not list the same type twice.
  return (
    <PaperCard className="mt-32" data-testid="gift-detail.status-card">
      <div className="flex flex-wrap items-center gap-x-16 gap-y-4 font-body">
        <span className="flex items-center gap-8 text-15" style={{ color }}>
          <span
            className={classNames(
              'size-7 shrink-0 rounded-full bg-current',
              status === 'pending_claim' && 'animate-ink-pulse',
            )}
            {...testIdProps('gift-detail.status-dot')}
          />
          <span {...testIdProps('gift-detail.status-label')}>{view.statusLabel}</span>
        </span>
        {view.timeText && (
          <span className="ml-auto text-13 text-ink-soft tabular-nums" {...testIdProps('gift-detail.time')}>
            {view.timeText}
          </span>
        )}
      </div>
      <div className="my-14 border-hair-soft border-t" />
      {items.map(({ reportType, quantity }) => (
        <div
          key={reportType}
          className="flex items-center gap-12 py-8"
          {...testIdProps(`gift-detail.item.${reportType}`)}
        >
          <span className="flex size-40 items-center justify-center rounded-10 border border-cinnabar/20 bg-cinnabar/6">
            <Icon name={REPORT_TYPE_ICON[reportType]} size={22} color="cinnabar" />
          </span>
          <span className="flex-1 font-body">
            <span className="block text-15 text-ink">{REPORT_CARD_NAMES[reportType]}</span>
            <span className="mt-2 block text-12 text-ink-soft">长期有效</span>
          </span>
          <span className="font-ui text-15 text-ink tabular-nums">×{quantity}</span>
        </div>
      ))}
      <p
        className="mt-8 text-right font-body text-13 text-ink-soft tabular-nums"
        {...testIdProps('gift-detail.summary')}
      >
        {view.summaryText}
      </p>
    </PaperCard>
  )
}

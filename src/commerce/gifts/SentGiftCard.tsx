/*
 * Draws one sent gift as a tile that opens its detail page, with an optional slip below for
 * sending it again. All wording, colours and visibility flags arrive in the row; nothing is worked
 * out from the gift's status here. The resend button makes no request: a tap shows the toast that
 * points to the mini-program.
 */
import { notifier } from '@/platform/notifier.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { GIFT_DETAIL_PAGE_PATH } from '@/shared/pagePaths.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { ReportCardTile } from '../reportCards/ReportCardTile.tsx'
import { GIFTS_ELSEWHERE_TEXT } from './GiftsElsewhere.tsx'
import { GIFT_FROM_SENT } from './giftDetailView.ts'
import type { SentGiftRow } from './sentGiftRows.ts'

interface SentGiftCardProps {
  /**
   * Decides whether the slip is there at all, through its resend flag.
   */
  row: SentGiftRow
  /**
   * Decides whether the slip's button can be pressed. It is false while the claim token is being
   * fetched, when that failed or brought no token, and for gifts beyond the number the hook asks
   * for.
   */
  canResend: boolean
}

export function SentGiftCard({ row, canResend }: SentGiftCardProps) {
  const { giftId, iconReportType, title, firstLineText, secondLineText, statusText, statusColor } = row
  // The slip is a sibling of the tile, not a child, so a tap on its button doesn't also open the
  // detail page. The dimming of an invalidated row sits on the wrapper and covers both. A row
  // without an icon type gets the general gift icon, and the pushed "from" value lets the detail
  // page know it was reached from this list.
  return (
    <div className={classNames(row.invalidated && 'opacity-55')} {...testIdProps(`gift.sent-row.${giftId}`)}>
      <ReportCardTile
        icon={iconReportType ? REPORT_TYPE_ICON[iconReportType] : 'gift-fill'}
        size="sm"
        onClick={() => routeNavigator.push(GIFT_DETAIL_PAGE_PATH, { giftId, from: GIFT_FROM_SENT })}
        tid={`gift.sent-row-open.${giftId}`}
      >
        <span className="flex items-baseline gap-8 pr-12 font-body">
          <span className="min-w-0 flex-1 text-pretty text-15 text-ink">{title}</span>
          <span
            className="shrink-0 text-13"
            style={{ color: statusColor }}
            {...testIdProps(`gift.sent-row-status.${giftId}`)}
          >
            {statusText}
          </span>
          <Icon name="chevron-right" size={12} color="ink-faint" className="self-center" />
        </span>
        <span className="mt-4 pr-12 font-ui text-12 text-ink-soft tabular-nums leading-[1.6]">
          <span className="block">{firstLineText}</span>
          {secondLineText && <span className="block">{secondLineText}</span>}
        </span>
      </ReportCardTile>
      {row.resendVisible && <ResendSlip giftId={giftId} canResend={canResend} />}
    </div>
  )
}

/** Hangs on the card. */
const ResendSlip = ({ giftId, canResend }: { giftId: string; canResend: boolean }) => (
  <div
    className="mx-12 flex items-center gap-12 rounded-b-12 border border-hair border-t-0 border-dashed bg-paper-card px-14 py-12"
    {...testIdProps(`gift.sent-resend-block.${giftId}`)}
  >
    <p className="flex-1 text-pretty font-body text-12 text-ink-soft leading-[1.6]">
      怕 ta 没收到？可把这份礼物原样再发一次——同一套卡、不另扣、24 时计时不变
    </p>
    <button
      type="button"
      disabled={!canResend}
      className="tv-button-capsule shrink-0 rounded-btn px-14 py-7 font-body text-13 disabled:opacity-40"
      onClick={() => notifier.toast(GIFTS_ELSEWHERE_TEXT)}
      {...testIdProps(`gift.sent-resend.${giftId}`)}
    >
      重新赠送
    </button>
  </div>
)

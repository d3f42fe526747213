/*
 * Tells the giver that an order failed because some kinds of card ran short, with one line for
 * each kind. The dialog is open exactly while the list of shortfalls is not null, so the owner
 * closes it by clearing that list in its close handler.
 */
import { ConfirmDialog } from '@/ui/layers/ConfirmDialog.tsx'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { type GiftShortfall, shortfallNeedText } from './giftFailure.ts'

const TITLE = '有卡不够了'

interface GiftShortfallDialogProps {
  /** Null while there are enough cards. */
  shortfalls: readonly GiftShortfall[] | null
  /**
   * Gets the dialog's title, so the owner can go on showing the same words after the dialog is
   * gone.
   */
  onClose(notice: string): void
}

/**
 * The children are built even while the dialog is hidden, hence the optional call on a null list.
 * A line for 3 requested and 1 available reads "需 3 张 · 可用 1 张", with the last number in its own
 * span for the colour.
 */
export const GiftShortfallDialog = ({ shortfalls, onClose }: GiftShortfallDialogProps) => (
  <ConfirmDialog
    visible={shortfalls !== null}
    title={TITLE}
    tone="danger"
    cancelLabel="知道了，去调整"
    onClose={() => onClose(TITLE)}
  >
    <div className="font-body text-13 text-ink-soft" {...testIdProps('gift-confirm.insufficient')}>
      <p className="text-balance text-center leading-[1.7]">
        整单没有送出，<b className="font-normal text-ink">一张也没扣</b>。调整数量后再试。
      </p>
      <div className="my-14 rounded-card border border-hair px-14">
        {shortfalls?.map(shortfall => (
          <div
            key={shortfall.reportType}
            className="flex justify-between border-hair-soft py-10 not-last:border-b tabular-nums"
            {...testIdProps(`gift-confirm.insufficient.${shortfall.reportType}`)}
          >
            <span className="text-ink">{REPORT_CARD_NAMES[shortfall.reportType]}</span>
            <span>
              {shortfallNeedText(shortfall)}
              <span className="text-cinnabar">{shortfall.available}</span> 张
            </span>
          </div>
        ))}
      </div>
      <p className="text-pretty text-12 text-ink-faint leading-[1.7]">
        「可用」是服务端实时算的，可能比列表上的少 —— 正在送出的卡会整只占住
      </p>
    </div>
  </ConfirmDialog>
)

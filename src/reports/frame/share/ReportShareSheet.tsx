/*
 * Shows a bottom sheet with one action, copying the link, and a cancel button. It holds no state:
 * visibility and the pending link come from its parent. While a link is being made the copy button
 * is disabled, but the user can still cancel.
 */
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'

interface ReportShareSheetProps {
  visible: boolean
  onClose: () => void
  onCopyLink: () => void
  isMakingLink: boolean
}

const CARD = 'block w-full overflow-hidden rounded-16 bg-paper-card'
/**
 * The cancel button adds this to `CARD`, which makes it a card of one row.
 */
const ROW = 'h-54 w-full text-center text-16 active:bg-paper-2 disabled:text-ink-ghost'

export const ReportShareSheet = ({ visible, onClose, onCopyLink, isMakingLink }: ReportShareSheetProps) => (
  <BottomSheet
    visible={visible}
    onClose={onClose}
    layerClassName="[--mask:rgba(20,18,15,0.42)]"
    className="bg-transparent! px-12 pb-[calc(env(safe-area-inset-bottom,0px)+0.75rem)] font-body shadow-none!"
  >
    <section className={CARD}>
      <h2 className="border-hair-soft border-b py-12 text-center text-13 text-ink-faint">分享报告</h2>
      <button type="button" disabled={isMakingLink} className={`${ROW} text-ink`} onClick={onCopyLink}>
        复制链接
      </button>
    </section>
    <button type="button" className={`${CARD} ${ROW} mt-8 text-ink-soft`} onClick={onClose}>
      取消
    </button>
  </BottomSheet>
)

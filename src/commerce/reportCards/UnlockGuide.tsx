/*
 * Draws the dialog offered when a report can't be unlocked for want of a card. It holds no state
 * of its own: texts and handlers come from the unlock object, whose guide is null while there is
 * nothing to offer. Two hooks keep the dialog drawn with its last texts while it closes.
 */
import { ModalLayer } from '@/ui/layers/ModalLayer.tsx'
import { ModalPanel } from '@/ui/layers/ModalPanel.tsx'
import { useLastVisible } from '@/ui/layers/useLastVisible.ts'
import { usePresence } from '@/ui/layers/usePresence.ts'
import { QuotaCard } from '../credits/QuotaCard.tsx'
import type { ReportUnlock } from './useReportUnlock.ts'

export const PAYMENT_BUSY_LABEL = '正在进行支付…'

/** Stands over the page when the user has no card for the report. */
export function UnlockGuide({ unlock }: { unlock: ReportUnlock }) {
  const { busy, launching, closeGuide } = unlock
  const visible = unlock.guide !== null
  const { shown, closing } = usePresence(visible)
  // As soon as unlock.guide turns null its texts are gone, yet the closing dialog still needs
  // some, so everything below reads this guide instead of unlock.guide.
  const guide = useLastVisible(visible, unlock.guide)

  if (!shown || !guide) return null
  // The busy label belongs on the button that buys. That is the primary one when only a card is
  // offered, and the secondary one beside a membership.
  const buyingSlot = guide.primaryRoute === 'buy' ? 'primary' : 'secondary'
  return (
    <ModalLayer
      closing={closing}
      blur={8}
      onClose={closeGuide}
      className="z-95! flex items-center justify-center px-32"
      testId="report.unlock-guide"
    >
      <ModalPanel
        visible={visible}
        title={guide.title}
        onClose={closeGuide}
        className="max-w-281 rounded-20 shadow-none!"
      >
        <QuotaCard
          title={guide.title}
          subline={guide.subline}
          primaryLabel={guide.primaryLabel}
          onPrimary={unlock.onGuidePrimary}
          primaryDisabled={busy}
          secondaryLabel={guide.secondaryLabel}
          onSecondary={unlock.onGuideSecondary}
          busySlot={launching ? buyingSlot : undefined}
          busyLabel={PAYMENT_BUSY_LABEL}
          testIdPrefix="report.unlock-guide"
        />
      </ModalPanel>
    </ModalLayer>
  )
}

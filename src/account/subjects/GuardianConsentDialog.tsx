/*
 * Shows the guardian's question as a modal card with a refusing and an agreeing button. The caller
 * owns `visible`: the buttons only call back, and the card goes away when the caller changes that
 * flag. The way out runs through `usePresence`, which tells whether to render at all and whether
 * the layer is closing.
 */
import { ModalLayer } from '@/ui/layers/ModalLayer.tsx'
import { ModalPanel } from '@/ui/layers/ModalPanel.tsx'
import { usePresence } from '@/ui/layers/usePresence.ts'
import { Phrases } from '@/ui/Phrases.tsx'
import { LegalDocLink } from '../legal/LegalDocLink.tsx'

interface GuardianConsentDialogProps {
  visible: boolean
  onConfirm: () => void
  /**
   * Also handed to the panel as its `onClose`, so whatever the panel treats as closing counts as a
   * refusal, not as consent.
   */
  onDismiss: () => void
}

/**
 * Used for the panel's title and for the visible heading, so the two can't drift apart.
 */
const TITLE = '监护人确认'
const ACTION_CLASS = 'h-46 min-w-0 cursor-pointer truncate rounded-btn px-8 font-body text-14'

/** Asks a guardian to agree before somebody under 14 is put on record. Only an answer closes it. */
export function GuardianConsentDialog({ visible, onConfirm, onDismiss }: GuardianConsentDialogProps) {
  // `shown`, not `visible`, decides whether anything is rendered; otherwise the card would vanish
  // at once and `closing` could never be drawn.
  const { shown, closing } = usePresence(visible)
  if (!shown) return null
  return (
    <ModalLayer closing={closing} className="z-201! flex items-center justify-center px-32">
      <ModalPanel
        visible={visible}
        title={TITLE}
        onClose={onDismiss}
        className="tv-theme-champagne max-w-320 rounded-xl bg-paper-card px-24 pt-28 pb-20"
      >
        <h2 className="font-brush text-20 text-ink">{TITLE}</h2>
        <p className="mt-12 text-balance font-body text-14 text-ink-soft leading-[1.7]">
          <Phrases>未满 14 周岁，需监护人阅读并同意以下规则，才能建档测算。</Phrases>
        </p>
        <p className="mt-8 mb-20 font-body text-13 text-ink-soft">
          详见
          <LegalDocLink doc="child" style={{ color: 'var(--cinnabar)' }} />
        </p>
        <div className="flex gap-12">
          <button
            type="button"
            className={`${ACTION_CLASS} flex-[1] border border-hair text-ink-soft`}
            onClick={onDismiss}
          >
            暂不
          </button>
          <button
            type="button"
            className={`${ACTION_CLASS} tv-button-primary flex-[1.55]`}
            onClick={onConfirm}
          >
            我是监护人，同意
          </button>
        </div>
      </ModalPanel>
    </ModalLayer>
  )
}

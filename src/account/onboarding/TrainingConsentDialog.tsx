/*
 * Puts the consent question in a modal layer and reports the answer as one of three outcomes
 * through a single callback. The two lower buttons report agree or decline, while the corner
 * button and the close handlers of the layer and the panel report ignore. It stores no answer
 * itself: the parent drives it through visible and pending.
 */
import { ModalLayer } from '@/ui/layers/ModalLayer.tsx'
import { ModalPanel } from '@/ui/layers/ModalPanel.tsx'
import { usePresence } from '@/ui/layers/usePresence.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { LegalDocLink } from '../legal/LegalDocLink.tsx'
import { PRIMARY_BUTTON_LOOK } from './steps/OnboardingButtons.tsx'

/**
 * 'ignore' is kept apart from 'decline', so the caller can tell a closed dialog from a refusal.
 */
export type ConsentOutcome = 'agree' | 'decline' | 'ignore'

interface TrainingConsentDialogProps {
  visible: boolean
  /** A decision is being saved. */
  pending: boolean
  /**
   * Pending disables only agree and decline, so 'ignore' can still arrive during a save.
   */
  onSettle: (outcome: ConsentOutcome) => void
}

/**
 * Used both as the panel's title and as the heading, so the two stay the same.
 */
const TITLE = '改进服务'

/** Asks once whether the user's data may improve the readings. Closing it is an answer too. */
export function TrainingConsentDialog({ visible, pending, onSettle }: TrainingConsentDialogProps) {
  // Mounting follows shown rather than visible, so the layer can be told that it is closing before
  // it goes.
  const { shown, closing } = usePresence(visible)
  const ignore = () => onSettle('ignore')
  // This return has to stay below usePresence: React needs the same hooks called in the same order
  // on every render.
  if (!shown) return null

  return (
    <ModalLayer
      closing={closing}
      onClose={ignore}
      blur={4}
      className="z-60! flex items-center justify-center px-30"
      testId="onboarding.consent-dialog"
    >
      <ModalPanel
        visible={visible}
        title={TITLE}
        onClose={ignore}
        className="max-w-320 rounded-24 bg-paper px-24 pt-28 pb-22"
      >
        <button
          type="button"
          aria-label="关闭"
          className="absolute top-12 right-12 size-28 rounded-full font-ui text-14 text-ink-ghost"
          onClick={ignore}
          {...testIdProps('onboarding.consent-ignore')}
        >
          ✕
        </button>
        <h2 className="font-body text-22 text-ink tracking-[0.0625rem]">{TITLE}</h2>
        <p className="mt-12 break-keep font-body text-14 text-ink-soft leading-[1.85]">
          是否允许塔维使用你的对话、报告与档案等资料，改进 AI 解读质量？
        </p>
        <p className="mt-8 font-ui text-11.5 text-ink-ghost leading-[1.75]">
          可随时在设置中关闭 · <LegalDocLink doc="privacy" />
        </p>
        <div className="mt-20 flex gap-12">
          <button
            type="button"
            disabled={pending}
            className="h-46 min-w-0 flex-1 rounded-full border border-hair font-body text-15 text-ink-soft"
            onClick={() => onSettle('decline')}
            {...testIdProps('onboarding.consent-decline')}
          >
            暂不
          </button>
          <button
            type="button"
            disabled={pending}
            className={`h-46 min-w-0 flex-[1.4] rounded-full font-body text-16 tracking-[0.125rem] ${PRIMARY_BUTTON_LOOK}`}
            onClick={() => onSettle('agree')}
            {...testIdProps('onboarding.consent-agree')}
          >
            同 意
          </button>
        </div>
      </ModalPanel>
    </ModalLayer>
  )
}

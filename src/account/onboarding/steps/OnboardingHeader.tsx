/*
 * Draws the bar at the top of an onboarding step: a back button on the left and, where there is a
 * step number, a counter on the right. The button and useOpenLayer get the same onBack, so the
 * layer's way back and the visible one can't drift apart.
 */
import { useState } from 'react'
import { pad2 } from '@/shared/values.ts'
import { Icon } from '@/ui/Icon.tsx'
import { useOpenLayer } from '@/ui/layers/useModalKeys.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { ONBOARDING_STEP_COUNT } from '../onboardingSteps.ts'

interface OnboardingHeaderProps {
  /**
   * Null leaves out the counter but not the back button. The check is against null, so a 0 would
   * still be shown.
   */
  step: number | null
  onBack: () => void
}

export function OnboardingHeader({ step, onBack }: OnboardingHeaderProps) {
  // State instead of a plain ref: the element exists only after the first commit, and setting it
  // renders again, so that useOpenLayer gets the element after the initial null.
  const [header, setHeader] = useState<HTMLElement | null>(null)
  useOpenLayer(header, onBack)
  return (
    <div ref={setHeader} className="flex h-48 shrink-0 animate-mask-in items-center justify-between">
      <button
        type="button"
        aria-label="返回"
        className="-ml-8 flex size-32 items-center justify-center"
        onClick={onBack}
        {...testIdProps('onboarding.back')}
      >
        <Icon name="chevron-left" color="ink-warm" size={20} strokeWidth={1.5} />
      </button>
      {step !== null && (
        <div
          className="flex items-baseline gap-2 whitespace-nowrap text-20 text-ink-warm/20"
          {...testIdProps('onboarding.step-counter')}
        >
          <span className="text-26 text-ochre">{pad2(step)}</span>
          <span>/</span>
          <span>{pad2(ONBOARDING_STEP_COUNT)}</span>
        </div>
      )}
    </div>
  )
}

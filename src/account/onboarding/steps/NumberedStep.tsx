import type { ReactNode } from 'react'
import { OnboardingHeader } from './OnboardingHeader.tsx'
import { OnboardingPageShell } from './OnboardingPageShell.tsx'
import { OnboardingTitle } from './OnboardingTitle.tsx'

/** What every numbered step gets from the page. */
export interface NumberedStepProps {
  step: number | null
  onBack: () => void
  onNext: () => void
}

interface NumberedStepFrameProps extends Omit<NumberedStepProps, 'onNext'> {
  testId: string
  title: string
  subtitle?: string
  children: ReactNode
}

export const NumberedStep = ({ testId, step, onBack, title, subtitle, children }: NumberedStepFrameProps) => (
  <OnboardingPageShell testId={testId}>
    <OnboardingHeader step={step} onBack={onBack} />
    <OnboardingTitle title={title} subtitle={subtitle} />
    {children}
  </OnboardingPageShell>
)

/*
 * Gives the numbered steps one common frame: page shell, header with the number and the way back,
 * title, then the step's own content. The title is exported by itself as well, so it can be used
 * without the frame.
 */
import type { ReactNode } from 'react'
import { testIdProps } from '@/ui/testIdProps.ts'
import { OnboardingHeader } from './OnboardingHeader.tsx'
import { OnboardingPageShell } from './OnboardingPageShell.tsx'

/** What every numbered step gets from the page. */
export interface NumberedStepProps {
  step: number | null
  onBack: () => void
  onNext: () => void
}

/**
 * onNext is left out because the frame has no button for it; a step hands it to its own button
 * among the children.
 */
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

interface OnboardingTitleProps {
  title: string
  /**
   * Without it no paragraph is rendered, and its gap below the title goes too.
   */
  subtitle?: string
}

/** The air above gives way first where the screen is low. */
export const OnboardingTitle = ({ title, subtitle }: OnboardingTitleProps) => (
  <>
    <div className="min-h-16 shrink-4 basis-72" />
    <div className="shrink-0 animate-rise-in [animation-delay:60ms]">
      <h1
        className="wrap-break-word break-keep font-body text-28 text-ink-warm leading-[1.25]"
        {...testIdProps('onboarding.title')}
      >
        {title}
      </h1>
      {subtitle && <p className="mt-16 font-ui text-14 text-ink-warm/50 leading-[1.7]">{subtitle}</p>}
    </div>
  </>
)

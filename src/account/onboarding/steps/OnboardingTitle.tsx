/*
 * Renders a step's heading and optional subtitle below a flexible gap. It returns a fragment so
 * that the gap is a flex item of the surrounding container and can shrink against its other items.
 */
import { testIdProps } from '@/ui/testIdProps.ts'

interface OnboardingTitleProps {
  title: string
  /**
   * An empty text is left out like a missing one, together with its margin.
   */
  subtitle?: string
}

/** The air above gives way first where the screen is low. */
export const OnboardingTitle = ({ title, subtitle }: OnboardingTitleProps) => (
  <>
    <div className="min-h-16 shrink-4 basis-72" />
    <div className="shrink-0 animate-rise-in [animation-delay:60ms]">
      <h1
        className="break-keep font-body text-28 text-ink-warm leading-[1.25]"
        {...testIdProps('onboarding.title')}
      >
        {title}
      </h1>
      {subtitle && <p className="mt-16 font-ui text-14 text-ink-warm/50 leading-[1.7]">{subtitle}</p>}
    </div>
  </>
)

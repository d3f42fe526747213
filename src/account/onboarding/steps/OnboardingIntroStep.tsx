/*
 * Renders one introductory slide. The index alone picks the title, subtitle, illustration and test
 * ids, so the slides share one layout, and the remaining props go on to NumberedStep.
 */
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { NumberedStep, type NumberedStepProps } from './NumberedStep.tsx'
import { OnboardingPrimaryButton } from './OnboardingButtons.tsx'
import { type IntroIndex, onboardingIllustration } from './onboardingImages.ts'
import { INTRO_SLIDES, ONBOARDING_CONTINUE_LABEL } from './onboardingTexts.ts'

interface OnboardingIntroStepProps extends NumberedStepProps {
  index: IntroIndex
}

/**
 * onNext is taken out of the frame because the button below calls it; NumberedStep doesn't receive
 * it from here.
 */
export function OnboardingIntroStep({ index, onNext, ...frame }: OnboardingIntroStepProps) {
  // Slide 2 becomes onboarding.intro2, and its button onboarding.intro2.next.
  const testId = `onboarding.intro${index}`
  return (
    <NumberedStep {...frame} {...INTRO_SLIDES[index]} testId={testId}>
      <div className="flex min-h-160 flex-1 basis-354 animate-rise-in items-center justify-center [animation-delay:120ms]">
        <img
          src={onboardingIllustration(index)}
          alt=""
          className={noMenuImageClass(
            'h-354 max-h-full w-280 animate-[tv-onboarding-float_6s_ease-in-out_infinite] object-contain',
          )}
        />
      </div>
      <OnboardingPrimaryButton label={ONBOARDING_CONTINUE_LABEL} onClick={onNext} testId={`${testId}.next`} />
    </NumberedStep>
  )
}

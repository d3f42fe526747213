/*
 * Asks for the gender by letting the user tap one of two figures in a picture. The figures are
 * buttons laid over the image, which itself ignores the pointer. A tap goes to the parent through
 * onPick, and the value that comes back marks the figure and opens the way on.
 */
import type { Gender } from '@/shared/Subject.ts'
import { classNames } from '@/ui/classNames.ts'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { GenderFigure } from './GenderFigure.tsx'
import { NumberedStep, type NumberedStepProps } from './NumberedStep.tsx'
import { OnboardingPrimaryButton } from './OnboardingButtons.tsx'
import { onboardingStep4Illustration } from './onboardingImages.ts'
import { ONBOARDING_CONTINUE_LABEL, ONBOARDING_COPY } from './onboardingTexts.ts'

interface OnboardingGenderStepProps extends NumberedStepProps {
  /**
   * Null until the first choice; until then the hint shows and the button is disabled.
   */
  value: Gender | null
  /**
   * Also called when the figure tapped is the selected one.
   */
  onPick: (gender: Gender) => void
}

/**
 * The same entry holds the labels that GenderFigure looks up by gender.
 */
const { title, required } = ONBOARDING_COPY.gender

/**
 * The box must keep the ratio of PICTURE in GenderFigure, or the buttons would drift off the drawn
 * figures. Both buttons have the same z-index, so their order here decides which one lies on top.
 */
export const OnboardingGenderStep = ({ value, onPick, onNext, ...frame }: OnboardingGenderStepProps) => (
  <NumberedStep {...frame} title={title} testId="onboarding.gender">
    <div className="flex min-h-200 flex-1 basis-354 animate-rise-in items-center justify-center [animation-delay:120ms]">
      <div className="relative aspect-[312/354] h-354 max-h-full animate-[tv-onboarding-float_6s_ease-in-out_infinite]">
        <img
          src={onboardingStep4Illustration()}
          alt=""
          className={noMenuImageClass('pointer-events-none size-full object-contain')}
        />
        {/* Where the two overlap, the woman in front takes the tap. */}
        <GenderFigure gender="male" isSelected={value === 'male'} onPick={onPick} />
        <GenderFigure gender="female" isSelected={value === 'female'} onPick={onPick} />
      </div>
    </div>
    {/* Its room stays when it goes, or the picture would jump at the first choice. */}
    <p
      className={classNames(
        'mt-8 mb-12 shrink-0 text-center font-body text-24 text-ink-warm/50 leading-[1.25]',
        value && 'invisible',
      )}
      {...testIdProps('onboarding.gender.required-hint')}
    >
      {required}
    </p>
    <OnboardingPrimaryButton
      label={ONBOARDING_CONTINUE_LABEL}
      disabled={value === null}
      onClick={onNext}
      testId="onboarding.gender.next"
    />
  </NumberedStep>
)

/*
 * Asks for the birth time on an hour wheel and a minute wheel. The value is complete from the
 * start, so the continue button is not held back by any check.
 */
import {
  birthTimeColumns,
  birthTimeIndices,
  type OnboardingBirth,
  pickBirthTime,
} from '../onboardingBirth.ts'
import { BirthWheels, type ChangeBirth } from './BirthWheels.tsx'
import { NumberedStep, type NumberedStepProps } from './NumberedStep.tsx'
import { OnboardingPrimaryButton } from './OnboardingButtons.tsx'
import { ONBOARDING_CONTINUE_LABEL, ONBOARDING_COPY } from './onboardingTexts.ts'

interface OnboardingBirthTimeStepProps extends NumberedStepProps {
  /**
   * The minute should be a multiple of five, as the wheel has rows for those only.
   */
  value: OnboardingBirth
  onChange: ChangeBirth
}

/**
 * Hour before minute, as in birthTimeColumns and TIME_PARTS.
 */
const COLUMN_TEST_IDS = ['hour', 'minute'].map(part => `onboarding.birth-time.wheel-${part}`)

/**
 * The columns are built without the value, unlike those of the date: no hour changes which minutes
 * there are.
 */
export const OnboardingBirthTimeStep = ({
  value,
  onChange,
  onNext,
  ...frame
}: OnboardingBirthTimeStepProps) => (
  <NumberedStep {...frame} title={ONBOARDING_COPY.birthTime.title} testId="onboarding.birth-time">
    <BirthWheels
      columns={birthTimeColumns()}
      indices={birthTimeIndices(value)}
      labels={['时', '分']}
      testIds={COLUMN_TEST_IDS}
      pick={pickBirthTime}
      onChange={onChange}
    />
    <OnboardingPrimaryButton
      label={ONBOARDING_CONTINUE_LABEL}
      onClick={onNext}
      testId="onboarding.birth-time.next"
    />
  </NumberedStep>
)

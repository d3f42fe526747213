/*
 * Asks for the birth date on three wheels above a continue button. A pick goes to the parent as a
 * change to apply, and rows and selection are worked out again from the value that comes back.
 * That is how the day wheel gets shorter when a shorter month is picked.
 */
import { MINOR_BLOCKED_TEXT } from '@/shared/birth/birthDate.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import {
  birthDateColumns,
  birthDateIndices,
  type OnboardingBirth,
  pickBirthDate,
} from '../onboardingBirth.ts'
import { BirthWheels, type ChangeBirth } from './BirthWheels.tsx'
import { NumberedStep, type NumberedStepProps } from './NumberedStep.tsx'
import { OnboardingPrimaryButton } from './OnboardingButtons.tsx'
import { ONBOARDING_CONTINUE_LABEL, ONBOARDING_COPY } from './onboardingTexts.ts'

interface OnboardingBirthDateStepProps extends NumberedStepProps {
  value: OnboardingBirth
  /**
   * Decided by the parent. It shows the notice and disables the button, while the wheels still
   * work so that another date can be picked.
   */
  minorBlocked: boolean
  onChange: ChangeBirth
}

/**
 * In the order of birthDateColumns, as ids are matched to wheels by position.
 */
const COLUMN_TEST_IDS = ['year', 'month', 'day'].map(part => `onboarding.birth-date.wheel-${part}`)

/**
 * What is left in frame, step and onBack, goes on to NumberedStep.
 */
export const OnboardingBirthDateStep = ({
  value,
  minorBlocked,
  onChange,
  onNext,
  ...frame
}: OnboardingBirthDateStepProps) => (
  <NumberedStep {...frame} title={ONBOARDING_COPY.birthDate.title} testId="onboarding.birth-date">
    <BirthWheels
      columns={birthDateColumns(value)}
      indices={birthDateIndices(value)}
      labels={['年', '月', '日']}
      testIds={COLUMN_TEST_IDS}
      pick={pickBirthDate}
      onChange={onChange}
    />
    <div className="relative shrink-0">
      {minorBlocked && (
        // It takes no room of its own: the wheels must not move under the finger.
        <p
          className="absolute inset-x-0 bottom-full mb-12 text-center font-ui text-13 text-ochre-d leading-[1.7]"
          {...testIdProps('onboarding.birth-date.minor-block')}
        >
          {MINOR_BLOCKED_TEXT}
        </p>
      )}
      <OnboardingPrimaryButton
        label={ONBOARDING_CONTINUE_LABEL}
        disabled={minorBlocked}
        onClick={onNext}
        testId="onboarding.birth-date.next"
      />
    </div>
  </NumberedStep>
)

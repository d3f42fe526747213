/*
 * Asks for the user's name, with one button to go on with it and another to go on without. The
 * text belongs to the caller: it comes in as value, and edits go out through onChange. NameInput
 * joins the shared useFieldText hook to a styled input.
 */
import { useFieldText } from '@/ui/fields/useFieldText.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { hasName } from '../onboardingForm.ts'
import { NumberedStep, type NumberedStepProps } from './NumberedStep.tsx'
import { OnboardingPrimaryButton, OnboardingSecondaryButton } from './OnboardingButtons.tsx'
import { ONBOARDING_CONTINUE_LABEL, ONBOARDING_COPY } from './onboardingTexts.ts'

interface OnboardingNameStepProps extends NumberedStepProps {
  value: string
  /**
   * Disables both buttons, while the field stays editable. The anonymous button depends on this
   * alone and so works with an empty name; the primary one also needs hasName(value).
   */
  blocked: boolean
  onChange: (text: string) => void
  onAnonymous: () => void
}

/**
 * Read once when the module loads, which is enough because the texts are constants.
 */
const { title, subtitle, placeholder, anonymous } = ONBOARDING_COPY.name

export const OnboardingNameStep = ({
  value,
  blocked,
  onChange,
  onAnonymous,
  onNext,
  ...frame
}: OnboardingNameStepProps) => (
  <NumberedStep {...frame} title={title} subtitle={subtitle} testId="onboarding.name">
    <div className="min-h-12 shrink basis-48" />
    <div className="shrink-0 animate-rise-in [animation-delay:120ms]">
      <NameInput value={value} onInput={onChange} placeholder={placeholder} testId="onboarding.name.input" />
    </div>
    <div className="min-h-16 flex-1" />
    <div className="flex shrink-0 gap-16">
      <OnboardingSecondaryButton
        label={anonymous}
        disabled={blocked}
        onClick={onAnonymous}
        className="w-136"
        testId="onboarding.name.anonymous"
      />
      <OnboardingPrimaryButton
        label={ONBOARDING_CONTINUE_LABEL}
        disabled={blocked || !hasName(value)}
        onClick={onNext}
        className="min-w-0 flex-1"
        testId="onboarding.name.next"
      />
    </div>
  </NumberedStep>
)

/**
 * value and onInput reach useFieldText through the rest props, so their names have to match what
 * the hook takes.
 */
interface NameInputProps {
  value: string
  onInput: (text: string) => void
  placeholder: string
  testId: string
}

/** A name written on a line. The keyboard's own key only puts the keyboard away. */
function NameInput({ placeholder, testId, ...props }: NameInputProps) {
  // The callback refers to text inside its own initializer. That works because text.ref is read
  // only when the key is pressed, long after the assignment. It doesn't call onNext, so the step
  // is left through its buttons.
  const text = useFieldText<HTMLInputElement>({ ...props, onConfirm: () => text.ref.current?.blur() })
  return (
    <input
      {...text}
      type="text"
      placeholder={placeholder}
      enterKeyHint="done"
      autoComplete="off"
      className="tv-input w-full shrink-0 rounded-none border-ink-warm/18 border-b-[1px] bg-transparent pt-8 pb-14 font-body text-28 text-ink-warm tracking-[0.125rem] placeholder:text-ink-warm/40"
      {...testIdProps(testId)}
    />
  )
}

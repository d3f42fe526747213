import { useEffect, useState } from 'react'
import { clock } from '@/shared/clock.ts'
import { classNames } from '@/ui/classNames.ts'
import { DOUBLE_TAP_MS } from '@/ui/layers/doubleTaps.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

interface OnboardingButtonProps {
  label: string
  onClick: () => void
  disabled?: boolean
  testId: string
  /** How the button takes its room in a row. */
  className?: string
}

/** The padding balances the space that follows the last character. */
const PILL = 'h-52 shrink-0 rounded-full pl-4 font-body text-18 tracking-[0.25rem] transition-transform'
const DISABLED = 'bg-ink-warm/12 text-ink-warm/40'

export const PRIMARY_BUTTON_LOOK =
  'bg-btn-ink text-btn-ink-on shadow-[0_0.5rem_1.25rem_-0.75rem_rgba(var(--ink-warm-rgb),0.45)] active:scale-[0.98]'
const SECONDARY_LOOK = 'bg-paper-bright text-ink-warm active:scale-[0.98]'

export const OnboardingPrimaryButton = (props: OnboardingButtonProps) => (
  <PillButton {...props} look={PRIMARY_BUTTON_LOOK} />
)

export const OnboardingSecondaryButton = (props: OnboardingButtonProps) => (
  <PillButton {...props} look={SECONDARY_LOOK} />
)

function PillButton({
  label,
  onClick,
  disabled = false,
  testId,
  className = 'w-full',
  look,
}: OnboardingButtonProps & { look: string }) {
  // The next step has its button at the same place: a double tap would skip it unseen.
  const [isNew, setIsNew] = useState(true)
  useEffect(() => clock.after(DOUBLE_TAP_MS, () => setIsNew(false)), [])
  return (
    <button
      type="button"
      disabled={disabled}
      className={classNames(PILL, disabled ? DISABLED : look, isNew && 'pointer-events-none', className)}
      onClick={onClick}
      {...testIdProps(testId)}
    >
      {label}
    </button>
  )
}

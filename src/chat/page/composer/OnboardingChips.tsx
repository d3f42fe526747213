import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { PulsingDots } from '../messages/PulsingDots.tsx'

/** What leads away from the offer looks quieter than what takes it up. */
const SECONDARY_CHIP = /了解|你还会|随便聊聊/

interface OnboardingChipsProps {
  /** Null while the master speaks. */
  chips: readonly string[] | null
  onPick: (chip: string) => void
}

/** Stands in the place of the composer's row while the guided first chat asks. */
export default function OnboardingChips({ chips, onPick }: OnboardingChipsProps) {
  if (!chips) {
    return (
      <div
        className="flex h-46 items-center justify-center gap-6 font-chat text-14 text-ink-faint"
        {...testIdProps('chat.onboarding-typing')}
      >
        岑老师正在输入中
        <PulsingDots />
      </div>
    )
  }
  return (
    <div className="flex animate-mask-in flex-wrap gap-10" {...testIdProps('chat.onboarding-chips')}>
      {chips.map(chip => (
        <button
          key={chip}
          type="button"
          className={classNames(
            'flex h-46 min-w-120 flex-1 cursor-pointer items-center justify-center gap-8 rounded-btn font-chat text-16',
            SECONDARY_CHIP.test(chip)
              ? 'border border-hair bg-paper-card text-ink-soft'
              : 'tv-button tv-button-primary',
          )}
          onClick={() => onPick(chip)}
          {...testIdProps(`chat.onboarding-chip.${chip}`)}
        >
          {!SECONDARY_CHIP.test(chip) && <span className="size-5 rounded-full bg-current opacity-70" />}
          {chip}
        </button>
      ))}
    </div>
  )
}

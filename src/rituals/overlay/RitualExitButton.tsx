/*
 * Draws the exit button in the upper layer of a ritual and leaves the decision what leaving means
 * to its caller.
 */
import { testIdProps } from '@/ui/testIdProps.ts'

interface RitualExitButtonProps {
  /** Its colours. */
  className?: string
  onClick: () => void
  testId: string
}

/**
 * A className replaces the default colours as a whole, so it should set both border and text.
 */
export const RitualExitButton = ({
  className = 'border-[rgba(245,241,234,.35)] text-[#f2eee7e0]',
  onClick,
  testId,
}: RitualExitButtonProps) => (
  <button
    type="button"
    className={`tv-ritual-exit tap-area absolute left-[18px] z-62 cursor-pointer rounded-full border px-[13px] py-[7px] font-body text-13 leading-none tracking-[1px] ${className}`}
    onClick={onClick}
    {...testIdProps(testId)}
  >
    退出
  </button>
)

/*
 * Draws the close cross that the feedback and rating sheets share; the caller gives the test id
 * and can disable it, as the rating sheet does while a picked score waits.
 */
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface SheetCloseButtonProps {
  disabled?: boolean
  onClose: () => void
  tid: string
}

export const SheetCloseButton = ({ disabled, onClose, tid }: SheetCloseButtonProps) => (
  <button
    type="button"
    aria-label="关闭"
    disabled={disabled}
    className="tap-area relative flex size-32 shrink-0 cursor-pointer items-center justify-center disabled:opacity-30"
    onClick={onClose}
    {...testIdProps(tid)}
  >
    <Icon name="close" size={18} color={chromeTones.muted} />
  </button>
)

/*
 * Draws one pill button with an icon and optional content, used for the questions as well as for
 * the swap button. Its pressed look comes from touch events kept in local state, separate from the
 * click that does the work.
 */
import { type ReactNode, useState } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import type { IconName } from '@/ui/icons/iconName.ts'
import { sheetBackdropStyle } from '@/ui/layers/sheetMask.ts'

interface CapsuleProps {
  icon: IconName
  /**
   * Needed where there is no text inside, as on the swap button; otherwise the children name the
   * button.
   */
  label?: string
  onClick: () => void
  /** What tells it apart: ids and classes. */
  attributes?: { id?: string; className?: string; 'data-scn'?: string; 'data-testid'?: string }
  children?: ReactNode
}

/** A small round button above the composer; it takes the accent's colour while a finger is on it. */
export function ScenarioCapsule({ icon, label, onClick, attributes, children }: CapsuleProps) {
  const [isPressed, setPressed] = useState(false)
  // Also bound to the cancelled touch: when a finger starts scrolling the row, no touch end
  // follows and the colour would stay.
  const release = () => setPressed(false)
  // `attributes` is spread before `className`, so its classes are merged in below instead of
  // replacing the button's own.
  return (
    <button
      type="button"
      aria-label={label}
      {...attributes}
      className={classNames(
        'tap-area relative flex h-34 shrink-0 cursor-pointer items-center gap-5 rounded-full border px-11 font-chat text-14 transition-colors',
        isPressed ? 'border-ochre-35 bg-ochre-10 text-ochre-d' : 'border-hair bg-paper-card/70 text-ink-soft',
        attributes?.className,
      )}
      style={sheetBackdropStyle('h5')}
      onTouchStart={() => setPressed(true)}
      onTouchEnd={release}
      onTouchCancel={release}
      onClick={onClick}
    >
      <Icon
        name={icon}
        size={15}
        strokeWidth={1.8}
        color={isPressed ? chromeTones.accent : chromeTones.soft}
      />
      {children}
    </button>
  )
}

/*
 * Frames its children as a bar and adds a close button when onClear is given.
 */
import type { ReactNode } from 'react'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

interface NoticeProps {
  tid: string
  /**
   * Read out as the name of the close button, which shows only an icon; without onClear it has no
   * effect.
   */
  clearLabel?: string
  /**
   * Handed straight to onClick, so React calls it with the click event: a function passed by
   * reference must not take that for an argument of its own.
   */
  onClear?: () => void
  children: ReactNode
}

/** One bar above the composer's row. */
export const Notice = ({ tid, clearLabel, onClear, children }: NoticeProps) => (
  <div
    className="mb-8 flex min-h-38 animate-rise-in items-center gap-8 rounded-12 bg-ink-warm-06 pl-12 font-chat text-13 text-ink-soft"
    {...testIdProps(tid)}
  >
    {children}
    {onClear && (
      <button
        type="button"
        aria-label={clearLabel}
        className="tap-area relative flex size-38 shrink-0 cursor-pointer items-center justify-center self-start"
        onClick={onClear}
        {...testIdProps(`${tid}.clear`)}
      >
        <Icon name="close" size={15} strokeWidth={2} color={chromeTones.muted} />
      </button>
    )}
  </div>
)

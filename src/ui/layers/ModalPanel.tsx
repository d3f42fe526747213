import { type ReactNode, useState } from 'react'
import { classNames } from '../classNames.ts'
import { riseInClass } from '../classRecipes.ts'
import { useModalKeys } from './useModalKeys.ts'

interface ModalPanelProps {
  visible: boolean
  title: string
  /** What the Escape key does. */
  onClose?: () => void
  className: string
  children: ReactNode
}

/** The card of a dialog on its `ModalLayer`: it rises, sinks when it goes, and keeps the keyboard to itself. */
export function ModalPanel({ visible, title, onClose, className, children }: ModalPanelProps) {
  const [panel, setPanel] = useState<HTMLElement | null>(null)
  useModalKeys(visible ? panel : null, onClose)
  return (
    <div
      ref={setPanel}
      role="dialog"
      aria-modal="true"
      aria-label={title}
      tabIndex={-1}
      className={classNames(
        'relative max-h-[calc(100%-32px)] w-full overflow-y-auto overscroll-contain text-center shadow-sheet outline-none',
        visible ? riseInClass() : 'animate-sink-out',
        className,
      )}
    >
      {children}
    </div>
  )
}

import { type ReactNode, useState } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { sheetMaskColor } from '@/ui/sheetMask.ts'
import { testIdProps } from '@/ui/testIdProps.ts'
import { useModalKeys } from '@/ui/useModalKeys.ts'
import { usePresence } from '@/ui/usePresence.ts'

interface LoginDialogProps {
  visible: boolean
  title: string
  onClose: () => void
  testId: string
  /** How far the page behind goes out of focus, in px. */
  blur: number
  /** Where the panel stands. */
  className: string
  children: ReactNode
  /** Stands under the panel. */
  footer?: ReactNode
}

export function LoginDialog({
  visible,
  title,
  onClose,
  testId,
  blur,
  className,
  ...parts
}: LoginDialogProps) {
  const { shown, closing } = usePresence(visible)
  const [panel, setPanel] = useState<HTMLElement | null>(null)
  useModalKeys(visible ? panel : null, onClose)
  if (!shown) return null

  return (
    <div
      {...testIdProps(testId)}
      className={classNames(
        'fixed inset-0 z-50 flex flex-col px-32',
        className,
        closing && 'pointer-events-none',
      )}
    >
      <div
        className={classNames(
          'absolute inset-0 touch-none',
          closing ? 'animate-mask-out' : 'animate-mask-in',
        )}
        style={{ backgroundColor: sheetMaskColor, backdropFilter: `blur(${blur}px)` }}
        onClick={onClose}
      />
      <div
        ref={setPanel}
        role="dialog"
        aria-modal="true"
        aria-label={title}
        tabIndex={-1}
        className={classNames('relative outline-none', closing ? 'animate-sink-out' : 'animate-rise-in')}
      >
        <div className="rounded-modal bg-paper px-24 pt-28 pb-20 text-center shadow-sheet">
          <h2 className="font-brush text-20 text-ink">{title}</h2>
          {parts.children}
        </div>
        {parts.footer}
      </div>
    </div>
  )
}

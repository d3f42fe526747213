import { type ReactNode, useState } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { ModalLayer } from '@/ui/ModalLayer.tsx'
import { useModalKeys } from '@/ui/useModalKeys.ts'
import { usePresence } from '@/ui/usePresence.ts'

interface LoginDialogProps {
  visible: boolean
  title: string
  onClose: () => void
  testId: string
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
  className,
  children,
  footer,
  ...layer
}: LoginDialogProps) {
  const { shown, closing } = usePresence(visible)
  const [panel, setPanel] = useState<HTMLElement | null>(null)
  useModalKeys(visible ? panel : null, onClose)
  if (!shown) return null

  return (
    <ModalLayer
      {...layer}
      closing={closing}
      onClose={onClose}
      className={classNames('flex flex-col items-center px-32', className)}
    >
      <div
        ref={setPanel}
        role="dialog"
        aria-modal="true"
        aria-label={title}
        tabIndex={-1}
        className={classNames(
          'relative w-full max-w-320 outline-none',
          closing ? 'animate-sink-out' : 'animate-rise-in',
        )}
      >
        <div className="rounded-modal bg-paper px-24 pt-28 pb-20 text-center shadow-sheet">
          <h2 className="font-brush text-20 text-ink">{title}</h2>
          {children}
        </div>
        {footer}
      </div>
    </ModalLayer>
  )
}

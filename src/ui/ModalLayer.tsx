import type { ReactNode } from 'react'
import { classNames } from './classNames.ts'
import { SHEET_MASK_STYLE } from './sheetMask.ts'

interface ModalLayerProps {
  closing: boolean
  /** The panel left ahead of the mask, which has to fade after it. */
  isMaskFading?: boolean
  onClose?: () => void
  className?: string
  /** The panel. */
  children: ReactNode
}

/** The full-screen layer of sheets and dialogs. On its way out it still keeps taps from the page. */
export function ModalLayer({ closing, isMaskFading, onClose, className, children }: ModalLayerProps) {
  return (
    <div className={classNames('fixed inset-0 z-50', closing && '*:pointer-events-none', className)}>
      <div
        className={classNames(
          'absolute inset-0 touch-none',
          closing ? 'animate-mask-out' : 'animate-mask-in',
          'transition-opacity duration-200',
          isMaskFading && 'opacity-0',
        )}
        style={SHEET_MASK_STYLE}
        onClick={onClose}
      />
      {children}
    </div>
  )
}

import type { ReactNode } from 'react'
import { classNames } from '../classNames.ts'
import { testIdProps } from '../testIdProps.ts'
import { sheetBackdropStyle, sheetMaskColor } from './sheetMask.ts'

interface ModalLayerProps {
  closing: boolean
  /** The panel left ahead of the mask, which has to fade after it. */
  isMaskFading?: boolean
  onClose?: () => void
  /** How far the page behind goes out of focus, in px, where it isn't the usual blur. */
  blur?: number
  className?: string
  testId?: string
  maskTestId?: string
  /** The panel. */
  children: ReactNode
}

/** The full-screen layer of sheets and dialogs. On its way out it still keeps taps from the page. */
export function ModalLayer({
  closing,
  isMaskFading,
  onClose,
  blur,
  className,
  testId,
  maskTestId,
  children,
}: ModalLayerProps) {
  return (
    <div
      className={classNames('fixed inset-0 z-50', closing && '*:pointer-events-none', className)}
      {...(testId && testIdProps(testId))}
    >
      <div
        role="none"
        {...(maskTestId && testIdProps(maskTestId))}
        className={classNames(
          'absolute inset-0 touch-none',
          closing ? 'animate-mask-out' : 'animate-mask-in',
          'transition-opacity duration-200',
          isMaskFading && 'opacity-0',
        )}
        style={{ backgroundColor: sheetMaskColor, ...sheetBackdropStyle('h5', blur) }}
        onClick={() => onClose?.()}
      />
      {children}
    </div>
  )
}

/*
 * Shows a round back button that stays in place over the page while it scrolls; `onBack` is called
 * without the click event.
 */
import type { CSSProperties } from 'react'
import { BasicIcon } from '../icons/BasicIcon.tsx'

interface FloatingBackButtonProps {
  onBack: () => void
  /** Pixels, or a length that counts in the safe area. */
  top?: CSSProperties['top']
  /**
   * Used for both width and height to keep the circle; the icon stays at 24 px.
   */
  size?: CSSProperties['width']
}

export const FloatingBackButton = ({ onBack, top = 56, size = 38 }: FloatingBackButtonProps) => (
  <button
    type="button"
    aria-label="返回"
    className="tv-floating-back tap-area fixed left-[16px] z-50 flex items-center justify-center rounded-full border border-hair bg-paper-card active:bg-paper-2"
    style={{ top, width: size, height: size }}
    onClick={() => onBack()}
  >
    <BasicIcon name="chevron-left" size={24} />
  </button>
)

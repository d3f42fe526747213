/*
 * Styles the mask behind a sheet: a colour, plus a fixed 6 px blur for `h5` alone.
 */
import type { CSSProperties } from 'react'

export const sheetMaskColor = 'var(--mask)'

export const sheetBackdropStyle = (platform: string): CSSProperties =>
  platform === 'h5' ? { backdropFilter: 'blur(6px)', WebkitBackdropFilter: 'blur(6px)' } : {}

export const SHEET_MASK_STYLE: CSSProperties = {
  backgroundColor: sheetMaskColor,
  ...sheetBackdropStyle('h5'),
}

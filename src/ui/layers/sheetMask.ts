/*
 * Gives the mask behind a sheet its colour and, for `h5` alone, a backdrop blur; other platforms
 * get an empty style to spread.
 */
import type { CSSProperties } from 'react'

export const sheetMaskColor = 'var(--mask)'

/** Safari 17 knows only the prefixed property. */
export function sheetBackdropStyle(platform: string, blurPx = 6): CSSProperties {
  const backdropFilter = `blur(${blurPx}px)`
  return platform === 'h5' ? { backdropFilter, WebkitBackdropFilter: backdropFilter } : {}
}

export const SHEET_MASK_STYLE: CSSProperties = {
  backgroundColor: sheetMaskColor,
  ...sheetBackdropStyle('h5'),
}

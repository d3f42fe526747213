/** Geometry of the page headers, in fixed pixels. */
export const navBarMetrics = {
  safeOffsetPx: 14,
  paddingBottomPx: 8,
  controlSizePx: 34,
  actionRailWidthPx: 68,
  actionGapPx: 6,
  iconBoxPx: 30,
  iconSizePx: 18,
  titleFontSizePx: 21,
  backHitPx: 32,
  backIconPx: 20,
  backIconStroke: 1.5,
  backOffsetPx: -8,
} as const

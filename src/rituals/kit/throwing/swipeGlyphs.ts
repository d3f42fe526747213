/*
 * Builds white outline arrows and a hand as SVG data URIs. The colour is fixed in the markup,
 * since an SVG loaded as an image doesn't inherit the page's.
 */
import { svgDataUri } from '@/ui/icons/svgDataUri.ts'

/**
 * Size and viewBox share the same numbers, so path units equal pixels.
 */
const glyph = (width: number, height: number, strokeWidth: number, path: string) =>
  svgDataUri(
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" fill="none" stroke="#fff" stroke-width="${strokeWidth}" stroke-linejoin="round" stroke-linecap="round"><path d="${path}"/></svg>`,
  )

export const SWIPE_UP_ARROW_SVG = glyph(90, 150, 3.4, 'M45 8 82 56H60V142H30V56H8Z')
export const SWIPE_LEFT_ARROW_SVG = glyph(64, 44, 3.4, 'M4 22 26 4V14H60V30H26V40Z')
/**
 * The left arrow mirrored, x becoming 64 - x: 4 turns into 60, 26 into 38.
 */
export const SWIPE_RIGHT_ARROW_SVG = glyph(64, 44, 3.4, 'M60 22 38 4V14H4V30H38V40Z')
export const SWIPE_HAND_SVG = glyph(
  100,
  150,
  5,
  'M38 88V22a9 9 0 0 1 18 0v44c0-8 17-8 17 2v5c0-7 16-6 16 3v29c0 25-13 39-31 39H48c-10 0-16-5-21-13L9 103c-5-9 5-17 13-11z',
)

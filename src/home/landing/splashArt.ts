/*
 * Turns small SVG drawings into CSS image values, all made once when the module loads. A shared
 * helper wraps the markup in an svg element with its own viewBox, and the hills go through a
 * second helper that turns an open line into a filled shape.
 */
import { svgCssImage } from '@/ui/icons/svgDataUri.ts'
import { SUBLINE_PATH, WORDMARK_PATH } from './lettering.ts'

/** A drawing as the value of a CSS background or mask. */
const picture = (viewBox: string, content: string, attributes = '') =>
  svgCssImage(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox}"${attributes}>${content}</svg>`)

/**
 * The line has to start at x = 0 and end at x = 390: V190 drops from its last point to the bottom,
 * H0 runs back to the left edge and Z closes the shape. Without the aspect ratio the drawing
 * stretches to fill a box of other proportions.
 */
const ridge = (color: string, line: string) =>
  picture('0 0 390 190', `<path fill="${color}" d="${line}V190H0Z"/>`, ' preserveAspectRatio="none"')

/** From the farthest to the nearest. */
export const RIDGES = {
  far: ridge(
    '#d7d4cc',
    'M0 98C16 94 26 84 36 73C44 64 50 49 60 44C69 40 74 50 83 57C91 63 100 61 109 69C120 79 131 80 143 74C154 69 160 57 171 50C185 41 194 19 208 14C221 10 228 28 239 39C247 47 259 49 269 59C279 69 291 66 302 58C314 49 323 33 336 29C350 25 358 45 370 54C378 60 384 61 390 63',
  ),
  middle: ridge(
    '#b5b1a7',
    'M0 84C9 79 16 67 27 64C38 61 43 76 52 84C62 93 74 94 85 103C97 113 110 116 124 110C137 105 143 90 155 84C167 78 174 92 185 99C196 106 207 104 219 111C233 119 248 121 262 113C276 105 282 86 295 78C307 71 315 82 324 92C333 101 345 101 355 109C367 118 379 120 390 118',
  ),
  near: ridge(
    '#867f76',
    'M0 140C14 134 24 127 38 127C54 127 64 139 80 146C97 153 114 150 130 156C148 163 168 166 187 160C204 155 214 143 231 139C249 135 260 147 277 152C294 157 311 152 327 145C343 138 353 131 368 132C377 133 384 137 390 140',
  ),
}

/**
 * With x2 at 0 and y2 at 1 the gradient runs downwards, from nearly opaque to clear, so the flat
 * lower edge of the cloud isn't seen.
 */
export const CLOUD = picture(
  '0 0 240 60',
  [
    '<linearGradient id="c" x2="0" y2="1"><stop stop-color="#fffefd" stop-opacity=".95"/>',
    '<stop offset="1" stop-color="#fffefd" stop-opacity="0"/></linearGradient>',
    '<path fill="url(#c)" d="M4 58C-2 46 14 36 34 38C38 22 62 16 78 26C88 6 122 2 138 20C152 10 178 14 186 30C206 24 236 34 238 58Z"/>',
  ].join(''),
)

/**
 * Only the stroke is drawn; a fill would close the space between the wings.
 */
export const BIRD = picture(
  '0 0 24 10',
  '<path fill="none" stroke="#59524a" stroke-width="1.6" stroke-linecap="round" d="M1.5 3.5Q8 .5 12 7.5Q16 .5 22.5 3.5"/>',
)

/**
 * The viewBox is in units after the scaling, so the two have to change together. It reaches from y
 * = -794 to y = 123.
 */
export const WORDMARK = picture('21 -794 2276 917', `<path transform="scale(2)" d="${WORDMARK_PATH}"/>`)
export const SUBLINE = picture('16 -808 7353 918', `<path transform="scale(5)" d="${SUBLINE_PATH}"/>`)

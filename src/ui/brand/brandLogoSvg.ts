/*
 * Puts the logo together as one SVG text. The same outline serves three times: as the dark ground,
 * as the clip path and as the light seam. The seam is a blurred white stroke along the edge, and
 * the clip cuts off its outer half, so light falls inwards only.
 */
import { superellipsePath } from './superellipsePath.ts'

/**
 * Centre and radius of 99.5 make it reach from 0 to 199, within the view box of 200.
 */
const OUTLINE = superellipsePath({ center: 99.5, radius: 99.5, exponent: 2.76, segments: 32 })

/** The emblem on its dark rounded square, with a soft light seam inside the edge. */
export const BRAND_LOGO_SVG = [
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" width="200" height="200" role="img" aria-label="塔维"><defs>',
  '<linearGradient id="tv-dark" gradientUnits="userSpaceOnUse" x1="-56.91" y1="46.91" x2="77.73" y2="-64.07">',
  '<stop offset="0" stop-color="#232328"/><stop offset="1" stop-color="#444449"/></linearGradient>',
  '<linearGradient id="tv-orange" gradientUnits="userSpaceOnUse" x1="-34.43" y1="124.15" x2="-3.19" y2="11.5">',
  '<stop offset="0" stop-color="#ed7f48"/><stop offset="1" stop-color="#ffc462"/></linearGradient>',
  `<clipPath id="tv-clip"><path d="${OUTLINE}"/></clipPath>`,
  '<filter id="tv-rim" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="7"/></filter></defs>',
  `<path d="${OUTLINE}" fill="url(#tv-dark)"/>`,
  `<g clip-path="url(#tv-clip)"><path d="${OUTLINE}" fill="none" stroke="#fff" stroke-width="3" opacity="0.15" filter="url(#tv-rim)"/></g>`,
  '<circle cx="100" cy="99.5" r="62.3" fill="url(#tv-orange)"/>',
  '<path d="M45.9923 117.0578A32.58 32.58 0 0 1 101.7478 97.3461A26.62 26.62 0 1 0 140.2139 59.4008A56.79 56.79 0 0 0 45.9923 117.0578Z" fill="url(#tv-dark)"/>',
  '</svg>',
].join('')

/*
 * Builds a decorative ring of trigram symbols as an SVG data URI, once, when the module loads. The
 * order of the values in TRIGRAM_SYMBOLS decides where each symbol stands.
 */
import { svgNumber } from '@/shared/charts/svgText.ts'
import { TRIGRAM_SYMBOLS } from '@/shared/charts/trigramSymbols.ts'
import { svgDataUri } from '@/ui/icons/svgDataUri.ts'
import { CAST_LINE } from './castColors.ts'

const CENTER = 95
const RADIUS = 79

/**
 * Places go clockwise in steps of 45 degrees: place 0 is at the top (95, 16), place 2 at the right
 * (174, 95). Each symbol is turned about its own point.
 */
const trigrams = Object.values(TRIGRAM_SYMBOLS).map((symbol, place) => {
  const angle = (place * Math.PI) / 4
  const x = svgNumber(CENTER + RADIUS * Math.sin(angle))
  const y = svgNumber(CENTER - RADIUS * Math.cos(angle))
  return `<text x="${x}" y="${y}" transform="rotate(${90 + 45 * place} ${x} ${y})" text-anchor="middle" dominant-baseline="central">${symbol}</text>`
})

/** The eight trigrams between two circles. */
export const TRIGRAM_RING_SVG = svgDataUri(
  [
    '<svg xmlns="http://www.w3.org/2000/svg" width="190" height="190" viewBox="0 0 190 190">',
    `<g fill="none" stroke="${CAST_LINE}"><circle cx="95" cy="95" r="88" opacity=".14"/><circle cx="95" cy="95" r="67" opacity=".12"/></g>`,
    `<g fill="${CAST_LINE}" opacity=".42" font-family="serif" font-size="22">${trigrams.join('')}</g>`,
    '</svg>',
  ].join(''),
)

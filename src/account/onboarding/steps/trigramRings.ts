/*
 * Builds the ring pictures once, when the module loads, from SVG markup in a shared ink colour.
 */
import { ringImage, trigramRingSvg } from '@/ui/icons/trigramRingSvg.ts'

/**
 * Only the three colour channels, so that each ring can add its own alpha inside rgba().
 */
const INK = '47,41,36'

export const DOTTED_RING = ringImage(
  `<circle cx="150" cy="150" r="142" stroke="rgba(${INK},0.3)" stroke-dasharray="1.5 7"/>` +
    `<circle cx="150" cy="150" r="112" stroke="rgba(${INK},0.12)"/>`,
)

/**
 * x plus half the width gives 150, the centre of the circles above: 138 + 12 here, 142 + 8 for the
 * inner ring. Change the two together.
 */
export const OUTER_TRIGRAM_RING = ringImage(
  trigramRingSvg({
    x: 138,
    width: 24,
    segment: 9.5,
    lineHeights: [6, 11, 16],
    stroke: `rgba(${INK},0.13)`,
    strokeWidth: 1.6,
  }),
)

export const INNER_TRIGRAM_RING = ringImage(
  trigramRingSvg({
    x: 142,
    width: 16,
    segment: 6.5,
    lineHeights: [61, 65.5, 70],
    stroke: `rgba(${INK},0.1)`,
    strokeWidth: 1.4,
    turn: 22.5,
  }),
)

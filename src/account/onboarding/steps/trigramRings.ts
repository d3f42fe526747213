import { svgDataUri } from '@/ui/icons/svgDataUri.ts'

interface TrigramRing {
  /** The marks' left end and width, before they are turned into place. */
  x: number
  width: number
  /** Of each half of a broken line. */
  segment: number
  /** From the rim inwards. */
  lineHeights: readonly [number, number, number]
  stroke: string
  strokeWidth: number
  /** Degrees by which the whole ring is turned. */
  turn?: number
}

/** From the top clockwise; each mark's lines from the rim inwards, 1 solid and 0 broken. */
const TRIGRAMS = ['111', '010', '101', '001', '110', '011', '100', '000']

const INK = '47,41,36'

const ringImage = (content: string) =>
  svgDataUri(
    `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="300" viewBox="0 0 300 300" fill="none">${content}</svg>`,
  )

export function trigramRingSvg({ lineHeights, stroke, strokeWidth, turn = 0, ...line }: TrigramRing): string {
  const marks = TRIGRAMS.map((lines, mark) => {
    const path = lineHeights.map((y, i) => linePath(line, y, lines[i] === '1')).join('')
    return `<path d="${path}" transform="rotate(${45 * mark} 150 150)"/>`
  })
  const look = `stroke="${stroke}" stroke-width="${strokeWidth}" stroke-linecap="round"`
  return `<g ${look} transform="rotate(${turn} 150 150)">${marks.join('')}</g>`
}

function linePath(
  { x, width, segment }: Pick<TrigramRing, 'x' | 'width' | 'segment'>,
  y: number,
  isSolid: boolean,
) {
  return isSolid ? `M${x} ${y}h${width}` : `M${x} ${y}h${segment}M${x + width - segment} ${y}h${segment}`
}

export const DOTTED_RING = ringImage(
  `<circle cx="150" cy="150" r="142" stroke="rgba(${INK},0.3)" stroke-dasharray="1.5 7"/>` +
    `<circle cx="150" cy="150" r="112" stroke="rgba(${INK},0.12)"/>`,
)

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

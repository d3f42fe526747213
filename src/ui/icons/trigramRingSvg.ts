import { svgDataUri } from './svgDataUri.ts'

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
  /** Written like the patterns below. */
  marks?: readonly string[]
}

/** From the top of a ring clockwise; each one's lines from the rim inwards, 1 solid and 0 broken. */
export const TRIGRAM_PATTERNS = ['111', '010', '101', '001', '110', '011', '100', '000']

/** A picture of rings around the point 150, 150. */
export const ringImage = (content: string) =>
  svgDataUri(
    `<svg xmlns="http://www.w3.org/2000/svg" width="300" height="300" viewBox="0 0 300 300" fill="none">${content}</svg>`,
  )

export function trigramRingSvg({
  lineHeights,
  stroke,
  strokeWidth,
  turn = 0,
  marks = TRIGRAM_PATTERNS,
  ...line
}: TrigramRing): string {
  const paths = marks.map((lines, mark) => {
    const path = lineHeights.map((y, i) => linePath(line, y, lines[i] === '1')).join('')
    return `<path d="${path}" transform="rotate(${45 * mark} 150 150)"/>`
  })
  const look = `stroke="${stroke}" stroke-width="${strokeWidth}" stroke-linecap="round"`
  return `<g ${look} transform="rotate(${turn} 150 150)">${paths.join('')}</g>`
}

function linePath(
  { x, width, segment }: Pick<TrigramRing, 'x' | 'width' | 'segment'>,
  y: number,
  isSolid: boolean,
) {
  return isSolid ? `M${x} ${y}h${width}` : `M${x} ${y}h${segment}M${x + width - segment} ${y}h${segment}`
}

/*
 * Draws the wheel's circles and its two rings of trigrams as pictures, each once in ink and once
 * lit. The ring tables hold plain measurements, trigramRing turns one table into markup, and
 * ringImage makes the picture of it. All of it runs once, when the module loads, so whoever shows
 * the wheel shares the same six finished strings. Everything is laid out around the centre
 * 150,150.
 */
import { ringImage, TRIGRAM_PATTERNS } from '@/ui/icons/trigramRingSvg.ts'

const LOOKS = {
  ink: { stroke: 'rgba(47,41,36,0.5)', fill: 'none' },
  /** For the dark of the send-off. */
  lit: { stroke: '#fff', fill: 'rgba(255,255,255,0.96)' },
}
/**
 * A further look in LOOKS must also be drawn in bothLooks; until then the exported pictures fail
 * the type check.
 */
type Look = keyof typeof LOOKS

interface TrigramRing {
  lineTops: readonly [number, number, number]
  lineHeight: number
  solid: { x: number; width: number }
  /** The left ends of a broken line's halves. */
  broken: { x: readonly [number, number]; width: number }
  strokeWidth: number
  tickTop: number
  turn: number
}

/**
 * Solid and broken lines end at the same x: 139 + 22 and 151.4 + 9.6 both give 161. The gap from
 * 148.6 to 151.4 is centred on 150.
 */
const OUTER_RING: TrigramRing = {
  lineTops: [0.6, 5.6, 10.6],
  lineHeight: 2.4,
  solid: { x: 139, width: 22 },
  broken: { x: [139, 151.4], width: 9.6 },
  strokeWidth: 0.7,
  tickTop: 23.7,
  turn: 0,
}
/**
 * The turn of 22.5 is half of the 45 degree step, so these trigrams stand between the outer ones.
 * The ticks start on the inner circle: 150 - 97 = 53.
 */
const INNER_RING: TrigramRing = {
  lineTops: [70, 74.5, 79],
  lineHeight: 2,
  solid: { x: 141, width: 18 },
  broken: { x: [141, 151], width: 8 },
  strokeWidth: 0.6,
  tickTop: 53,
  turn: 22.5,
}

const TICK_LENGTH = 5

function trigramRing(ring: TrigramRing, look: Look) {
  const { lineTops, lineHeight, solid, broken, strokeWidth, tickTop, turn } = ring
  const bar = (x: number, y: number, width: number) =>
    `<rect x="${x}" y="${y}" width="${width}" height="${lineHeight}" rx="${lineHeight / 2}"/>`
  const line = (y: number, isSolid: boolean) =>
    isSolid ? bar(solid.x, y, solid.width) : broken.x.map(x => bar(x, y, broken.width)).join('')
  // Each mark is drawn upright at the top and then rotated, the third one by 90 degrees.
  const marks = TRIGRAM_PATTERNS.map((lines, mark) => {
    const bars = lineTops.map((y, index) => line(y, lines[index] === '1')).join('')
    return `<g transform="rotate(${45 * mark} 150 150)">${bars}<path d="M150 ${tickTop}v${TICK_LENGTH}"/></g>`
  })
  const { stroke, fill } = LOOKS[look]
  return ringImage(
    `<g stroke="${stroke}" stroke-width="${strokeWidth}" fill="${fill}" transform="rotate(${turn} 150 150)">${marks.join('')}</g>`,
  )
}

const circles = (look: Look) =>
  ringImage(
    [121, 97]
      .map(
        r =>
          `<circle cx="150" cy="150" r="${r}" stroke="${LOOKS[look].stroke}" stroke-width="${look === 'lit' ? 1.3 : 1}"/>`,
      )
      .join(''),
  )

const bothLooks = (draw: (look: Look) => string) => ({ ink: draw('ink'), lit: draw('lit') })

export type WheelPicture = Readonly<Record<Look, string>>

export const WHEEL_CIRCLES: WheelPicture = bothLooks(circles)
export const OUTER_WHEEL_RING: WheelPicture = bothLooks(look => trigramRing(OUTER_RING, look))
export const INNER_WHEEL_RING: WheelPicture = bothLooks(look => trigramRing(INNER_RING, look))

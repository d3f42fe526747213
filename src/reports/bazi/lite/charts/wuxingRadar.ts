/*
 * Draws the counts of the five elements as a pentagon radar in an SVG string. AXES fixes the order
 * of the corners, and rings, shape, dots and labels all follow it, so an index means the same
 * element throughout. Counts are scaled to levels up to 5, which pentagonPoint turns into points
 * around the centre.
 */
import { type ColorRemap, identityColorRemap } from '@/reports/kit/colorText.ts'
import { ELEMENT_KEY_CHAR, type ElementKey } from '@/shared/charts/chartSymbols.ts'
import { pentagonPoint } from '@/shared/charts/pentagon.ts'
import { svgNumber, svgPointList } from '@/shared/charts/svgText.ts'
import { svgDataUri } from '@/ui/icons/svgDataUri.ts'
import { wuxingHex } from '@/ui/tokens/wuxing.ts'

/**
 * The spokes repeat the centre as 80 and the labels have fixed places, so moving or resizing the
 * radar means changing those too.
 */
const RADAR = { x: 80, y: 80, radius: 62 }
const OUTER_LEVEL = 5

/** Fire on top, the others clockwise as each feeds the next. */
const AXES: readonly { key: ElementKey; label: [x: number, y: number] }[] = [
  { key: 'huo', label: [80, 9] },
  { key: 'tu', label: [149, 58] },
  { key: 'jin', label: [126, 150] },
  { key: 'shui', label: [35, 150] },
  { key: 'mu', label: [9, 58] },
]

const ring = (level: number) => AXES.map((_, axis) => pentagonPoint(RADAR, axis, level))
/**
 * The rings depend on no count, so they are worked out once, when the module loads.
 */
const OUTER_RING = ring(OUTER_LEVEL)
const INNER_RING = ring(OUTER_LEVEL / 2)

type Counts = Readonly<Record<ElementKey, number>>

/** The largest count reaches the outer ring; fractions below 1 aren't blown up. */
export function wuxingRadarSvg(counts: Counts, remap: ColorRemap = identityColorRemap): string {
  // The 1 also keeps the divisor above zero when all counts are 0. With fire 4 and earth 2 the
  // scale is 4 and the levels are 5 and 2.5; with fire 0.6 the scale is 1 and the level 3.
  const scale = Math.max(1, ...AXES.map(({ key }) => counts[key]))
  const points = AXES.map(({ key }, axis) => pentagonPoint(RADAR, axis, (counts[key] / scale) * OUTER_LEVEL))
  const polygon = (corners: typeof points, look: string) =>
    `<polygon points="${svgPointList(corners)}" ${look}/>`
  const [line, faintLine, red] = [remap('#e3dccb'), remap('#ece5d6'), remap('#c2412b')]

  // Later shapes cover earlier ones: rings and spokes lie under the translucent shape, dots and
  // labels on top.
  return [
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="-8 -6 176 172">',
    polygon(OUTER_RING, `fill="none" stroke="${line}" stroke-width="1"`),
    polygon(INNER_RING, `fill="none" stroke="${faintLine}" stroke-width="1"`),
    ...OUTER_RING.map(
      ([x, y]) =>
        `<line x1="80" y1="80" x2="${svgNumber(x)}" y2="${svgNumber(y)}" stroke="${faintLine}" stroke-width="1"/>`,
    ),
    polygon(
      points,
      `fill="${remap('rgba(194,65,43,0.14)')}" stroke="${red}" stroke-width="1.6" stroke-linejoin="round"`,
    ),
    ...points.map(([x, y], axis) => {
      // The points were made from AXES, so the index always finds an axis; the fallback is there
      // for strict index types.
      const color = remap(wuxingHex[AXES[axis]?.key ?? 'huo'])
      return `<circle cx="${svgNumber(x)}" cy="${svgNumber(y)}" r="2.6" fill="${color}"/>`
    }),
    ...AXES.map(({ key, label: [x, y] }) => {
      const face = 'text-anchor="middle" font-family="sans-serif" font-size="12" font-weight="700"'
      // Only the label is rounded. At a scale of 1, a count of 0.5 shows as 1 while its corner
      // lies halfway out.
      const count = `<tspan font-size="11.5" dx="2">${Math.round(counts[key])}</tspan>`
      return `<text x="${x}" y="${y}" ${face} fill="${remap(wuxingHex[key])}">${ELEMENT_KEY_CHAR[key]}${count}</text>`
    }),
    '</svg>',
  ].join('')
}

export const wuxingRadarDataUri = (counts: Counts, remap?: ColorRemap) =>
  svgDataUri(wuxingRadarSvg(counts, remap))

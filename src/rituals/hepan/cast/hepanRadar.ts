/*
 * Builds the radar of a match as one SVG string: five rings, five spokes, the filled shape of the
 * stars, a dot at each of its corners, and the names. All points come from the same pentagon, so
 * rings, spokes and stars share one scale. Later parts are painted over earlier ones, which keeps
 * the shape and its dots above the grid.
 */
import { clampStars, type Pentagon, pentagonPoint } from '@/shared/charts/pentagon.ts'
import { escapeSvgText, svgNumber, svgPointList } from '@/shared/charts/svgText.ts'
import type { HepanAxis } from './HepanCast.ts'

/**
 * The circle around it reaches from 31 to 179 across and from 36 to 184 down, which leaves the rim
 * of the 210 box for the names.
 */
const RADAR: Pentagon = { x: 105, y: 110, radius: 74 }
const CORNERS = [0, 1, 2, 3, 4]
const OUTER_LEVEL = 5
const LIGHT = 'rgba(224,189,118,0.95)'
const FAINT = "stroke='rgba(198,182,148,0.22)' stroke-width='0.6'"
const RIM = "stroke='rgba(198,182,148,0.45)' stroke-width='1'"

/** The names at the sides stand higher: they'd run into the corners. */
const NAME_DROPS = [3, -6, 3, 3, -6]

const ring = (level: number) => svgPointList(CORNERS.map(axis => pentagonPoint(RADAR, axis, level)))

/** The five angles of a match as stars that shine in the dark. */
export function hepanRadarSvg(axes: readonly HepanAxis[]): string {
  // Always five points, however many axes there are: a sixth is ignored, and a missing one goes to
  // clampStars as undefined.
  const stars = CORNERS.map(axis => pentagonPoint(RADAR, axis, clampStars(axes[axis]?.stars)))
  return [
    "<svg xmlns='http://www.w3.org/2000/svg' width='210' height='210' viewBox='0 0 210 210'>",
    ...[1, 2, 3, 4, OUTER_LEVEL].map(
      level => `<polygon points='${ring(level)}' fill='none' ${level === OUTER_LEVEL ? RIM : FAINT}/>`,
    ),
    ...CORNERS.map(axis => {
      const [x, y] = pentagonPoint(RADAR, axis, OUTER_LEVEL).map(svgNumber)
      return `<line x1='${RADAR.x}' y1='${RADAR.y}' x2='${x}' y2='${y}' ${FAINT}/>`
    }),
    `<polygon points='${svgPointList(stars)}' fill='rgba(224,189,118,0.13)' stroke='${LIGHT}' stroke-width='1.5' stroke-linejoin='round'/>`,
    ...stars.map(([x, y]) => `<circle cx='${svgNumber(x)}' cy='${svgNumber(y)}' r='2.4' fill='${LIGHT}'/>`),
    ...CORNERS.map(axis => {
      const [x, y] = pentagonPoint(RADAR, axis, OUTER_LEVEL, 12)
      // The y axis of SVG points down, so a drop of -6 lifts the name and 3 lowers it. Names come
      // from the cast and have to be escaped, or a '<' would break the drawing.
      return `<text x='${svgNumber(x)}' y='${svgNumber(y + (NAME_DROPS[axis] ?? 0))}' text-anchor='middle' font-size='9' font-family='sans-serif' fill='rgba(206,190,158,0.85)'>${escapeSvgText(axes[axis]?.t ?? '')}</text>`
    }),
    '</svg>',
  ].join('')
}

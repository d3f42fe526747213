/*
 * Builds the radar as an SVG string, without touching the DOM. Star counts are clamped first and
 * then used for both the shape and the labels, so the two agree. Points come from the shared
 * pentagon helpers, with corner 0 on top and the rest following clockwise.
 */
import { clampStars, pentagonAngle, pentagonPoint } from '@/shared/charts/pentagon.ts'
import { escapeSvgText, svgNumber, svgPointList } from '@/shared/charts/svgText.ts'

export interface RadarAxis {
  t: string
  stars: number
}

/**
 * Needs a whole count from 0 to 5, as repeat throws on a negative one; axisLabel gets it clamped.
 */
export const starString = (count: number) => '★'.repeat(count) + '☆'.repeat(5 - count)

const LEVELS = [1, 2, 3, 4, 5]
const OUTER_LEVEL = 5
/**
 * How far beyond the outer ring a label is anchored, before axisLabel shifts it.
 */
const LABEL_DISTANCE = 10

const STROKE = '#bd4a32'
const FILL = 'rgba(189,74,50,0.15)'
const GRID = '#e2d9c6'
const NAME = '#5a5449'
const STARS = '#b0832e'
const NAME_SIZE = 9.5
const STAR_SIZE = 8

/** Five names with their stars around a pentagon. A missing one stands at its centre, a sixth isn't drawn. */
export function pentagonRadarSvg(axes: readonly RadarAxis[], size: number, pad: number): string {
  // Lower than the middle by the height that the label on top needs.
  const radar = { x: size / 2, y: size / 2 + 4, radius: size / 2 - pad }
  // Looping over fixed corners rather than the given axes is what keeps the drawing at five,
  // however many come in.
  const corners = [0, 1, 2, 3, 4]
  const levels = corners.map(axis => clampStars(axes[axis]?.stars))
  const value = corners.map(axis => pentagonPoint(radar, axis, levels[axis] ?? 0))
  const faint = `stroke='${GRID}' stroke-width='0.6' opacity='0.55'`

  // The order is the order of painting: grid, spokes, filled shape, dots, then labels on top.
  return [
    `<svg xmlns='http://www.w3.org/2000/svg' width='${size}' height='${size}' viewBox='0 0 ${size} ${size}'>`,
    ...LEVELS.map(level => {
      const ring = svgPointList(corners.map(axis => pentagonPoint(radar, axis, level)))
      const look = level === OUTER_LEVEL ? `stroke='${GRID}' stroke-width='1' opacity='0.95'` : faint
      return `<polygon points='${ring}' fill='none' ${look}/>`
    }),
    ...corners.map(axis => {
      const [x, y] = pentagonPoint(radar, axis, OUTER_LEVEL).map(svgNumber)
      return `<line x1='${svgNumber(radar.x)}' y1='${svgNumber(radar.y)}' x2='${x}' y2='${y}' ${faint}/>`
    }),
    `<polygon points='${svgPointList(value)}' fill='${FILL}' stroke='${STROKE}' stroke-width='1.5' stroke-linejoin='round'/>`,
    ...value.map(([x, y]) => `<circle cx='${svgNumber(x)}' cy='${svgNumber(y)}' r='2.3' fill='${STROKE}'/>`),
    ...corners.map(axis => {
      const [x, y] = pentagonPoint(radar, axis, OUTER_LEVEL, LABEL_DISTANCE)
      return axisLabel(axes[axis]?.t ?? '', levels[axis] ?? 0, { axis, x, y })
    }),
    '</svg>',
  ].join('')
}

function axisLabel(name: string, stars: number, { axis, x, y }: { axis: number; x: number; y: number }) {
  const [cosine, sine] = [Math.cos(pentagonAngle(axis)), Math.sin(pentagonAngle(axis))]
  // The cosine is 0 at the top, positive for the two corners on the right and negative on the
  // left, so the text grows away from the pentagon.
  const anchor = Math.abs(cosine) < 0.35 ? 'middle' : cosine > 0 ? 'start' : 'end'
  // The top label moves up by 8 because its star line hangs 12 below the name; the bottom two move
  // down by 10 and the side ones by 2.
  const drop = sine < -0.8 ? -8 : sine > 0.5 ? 10 : 2
  const left = svgNumber(x)
  return [
    `<text x='${left}' y='${svgNumber(y + drop)}' text-anchor='${anchor}' font-family='Noto Sans SC,sans-serif'>`,
    `<tspan font-size='${NAME_SIZE}' font-weight='600' fill='${NAME}'>${escapeSvgText(name)}</tspan>`,
    `<tspan x='${left}' dy='${NAME_SIZE + 2.5}' font-size='${STAR_SIZE}' fill='${STARS}' letter-spacing='0.5'>${starString(stars)}</tspan>`,
    '</text>',
  ].join('')
}

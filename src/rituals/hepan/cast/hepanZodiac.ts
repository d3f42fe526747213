/*
 * Draws the animals of two years as an SVG string: two circles, a name in each, and a mark for
 * their relation between them. The relation picks both the mark and the distance of the circles.
 * The mark is painted last and so lies over the circles.
 */
import { escapeSvgText } from '@/shared/charts/svgText.ts'
import type { ZodiacRelation } from './hepanRelations.ts'

const QUIET = "fill='none' stroke='rgba(180,168,140,0.5)'"

/** What stands between the two circles. */
const MARKS: Readonly<Record<ZodiacRelation, string>> = {
  he: "<text x='115' y='67' text-anchor='middle' font-family='serif' font-size='12' fill='rgba(214,178,120,0.9)'>合</text>",
  chong:
    "<polyline points='100,62 107,53 115,71 123,53 130,62' fill='none' stroke='rgba(216,110,79,0.9)' stroke-width='1.8' stroke-linejoin='round'/>",
  xing: `<path d='M104 52L126 72M126 52L104 72' ${QUIET} stroke-width='1.6'/>`,
  none: `<line x1='102' y1='62' x2='128' y2='62' ${QUIET} stroke-width='1' stroke-dasharray='3 4'/>`,
}

/** The animals of both years, each in its circle. The circles of two that get on overlap. */
export function hepanZodiacSvg(zodA: string, zodB: string, relation: ZodiacRelation): string {
  // With a radius of 38, centres at 93 and 137 are 44 apart and the circles share the strip from
  // 99 to 131. The names move out by 10, to 83 and 147, to leave that strip to the mark. Otherwise
  // the centres are 90 apart, with a gap of 14. The middle is 115 either way, so the marks needn't
  // move.
  const [a, b, aside] = relation === 'he' ? [93, 137, 10] : [70, 160, 0]
  return [
    "<svg xmlns='http://www.w3.org/2000/svg' width='230' height='124' viewBox='0 0 230 124'>",
    circle(a, 1),
    circle(b, 0.75),
    animal(a - aside, zodA, '#f2eee6'),
    animal(b + aside, zodB, '#e6b58a'),
    MARKS[relation],
    '</svg>',
  ].join('')
}

const circle = (x: number, opacity: number) =>
  `<circle cx='${x}' cy='62' r='38' fill='none' stroke='rgba(214,178,120,0.9)' stroke-width='1.2' opacity='${opacity}'/>`

/**
 * The baseline is 7 below the centre of the circle at 62, which puts a letter of size 21 about in
 * its middle.
 */
const animal = (x: number, name: string, color: string) =>
  `<text x='${x}' y='69' text-anchor='middle' font-family='serif' font-size='21' fill='${color}'>${escapeSvgText(name)}</text>`

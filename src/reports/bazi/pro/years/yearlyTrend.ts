import type { ColorRemap } from '@/reports/kit/colorText.ts'
import { svgPointList } from '@/shared/charts/svgText.ts'
import { svgCssImage } from '@/ui/icons/svgDataUri.ts'
import type { YearTone } from '../../data/MingshuReportData.ts'

const LINE_COLOR = '#bd4a32'
/** Where the shaded area ends. */
const FLOOR = 92
const TOPS: Readonly<Record<YearTone, number>> = { good: 16, neutral: 46, bad: 76 }

/** In percent of the plot, from the top: better years stand higher. */
export const proTrendTop = (tone: YearTone) => TOPS[tone]

/** In percent of the plot, for one of several years. */
export const proTrendLeft = (index: number, count: number) => 8 + (index / (count - 1)) * 84

/** A CSS image of the line through the years, which are in order; it stretches to any box. */
export function yearlyTrendBackground(notes: readonly { tone: YearTone }[], remap: ColorRemap): string {
  const points = notes.map(
    ({ tone }, index) => [proTrendLeft(index, notes.length), proTrendTop(tone)] as const,
  )
  const line = svgPointList(points)
  const [start = ''] = line.split(' ')
  const [left] = start.split(',')
  const right = line.slice(line.lastIndexOf(' ') + 1).split(',')[0]
  const area = `M${left},${points[0]?.[1]} L${line.replaceAll(' ', ' L')} L${right},${FLOOR} L${left},${FLOOR} Z`
  const color = remap(LINE_COLOR)
  return svgCssImage(
    [
      '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" preserveAspectRatio="none">',
      '<defs><linearGradient id="lnf" x1="0" y1="0" x2="0" y2="1">',
      `<stop offset="0%" stop-color="${color}" stop-opacity="0.20"/>`,
      `<stop offset="100%" stop-color="${color}" stop-opacity="0"/>`,
      '</linearGradient></defs>',
      `<path d="${area}" fill="url(#lnf)"/>`,
      `<polyline points="${line}" fill="none" stroke="${color}" stroke-width="2" stroke-linecap="round" stroke-linejoin="round" vector-effect="non-scaling-stroke"/>`,
      '</svg>',
    ].join(''),
  )
}

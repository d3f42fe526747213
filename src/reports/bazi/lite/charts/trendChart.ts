/*
 * Builds the trend chart as an SVG string: a line through the tones of the years, a fading area
 * beneath it and three guide lines. A year's index gives its x and its tone gives its y, both in
 * units of the view box. The percentage helpers express the same points as shares of the box,
 * which lets HTML markers lie over the stretched picture.
 */
import { type ColorRemap, identityColorRemap } from '@/reports/kit/colorText.ts'
import { svgNumber } from '@/shared/charts/svgText.ts'
import { svgDataUri } from '@/ui/icons/svgDataUri.ts'
import type { YearTone } from '../../data/MingshuReportData.ts'

export const TREND_VIEW_HEIGHT = 106
const TREND_VIEW_WIDTH = 343
/**
 * Three years stand at 40, 184 and 328. The space to the left holds the tone letters.
 */
const TREND_X_START = 40
const TREND_X_END = 328
/**
 * Smaller values are higher on screen, so good is on top. The guide lines are drawn at these
 * heights too.
 */
const TREND_TONE_Y: Record<YearTone, number> = { good: 20, neutral: 52, bad: 84 }

interface TrendEntry {
  tone: YearTone
}

/** Years stand evenly spaced, however far apart they are. */
export const trendPointX = (index: number, count: number) =>
  count > 1
    ? TREND_X_START + (index / (count - 1)) * (TREND_X_END - TREND_X_START)
    : (TREND_X_START + TREND_X_END) / 2

/**
 * The middle of three years gives 184 / 343, about 53.6%. The share is right only while the
 * picture fills its box, which preserveAspectRatio="none" sees to.
 */
export const trendPointLeftPercent = (index: number, count: number) =>
  (trendPointX(index, count) / TREND_VIEW_WIDTH) * 100

export const trendToneTopPercent = (tone: YearTone) => (TREND_TONE_Y[tone] / TREND_VIEW_HEIGHT) * 100

export function svgPolylinePath(points: readonly (readonly [x: number, y: number])[]): string {
  const path = points.map(([x, y]) => `${svgNumber(x)},${svgNumber(y)}`).join(' L')
  // Without points the empty string is returned as it is, since a lone M is no valid path.
  return path && `M${path}`
}

/** The line through the years' tones; it is stretched to its box, and one year alone makes no line. */
export function trendChartSvg(
  entries: readonly TrendEntry[],
  remap: ColorRemap = identityColorRemap,
): string {
  if (entries.length < 2) return ''
  const points = entries.map(
    ({ tone }, index) => [trendPointX(index, entries.length), TREND_TONE_Y[tone]] as const,
  )
  const line = svgPolylinePath(points)
  const area = `${line} L${svgNumber(TREND_X_END)},100 L${svgNumber(TREND_X_START)},100 Z`
  const stop = (offset: string, color: string) => `<stop offset="${offset}" stop-color="${remap(color)}"/>`

  // The line's gradient is measured in user space: if all tones are equal, the line has no height,
  // and a gradient tied to its bounding box wouldn't be drawn. The non-scaling stroke keeps the
  // line evenly thick while the picture is stretched.
  return [
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${TREND_VIEW_WIDTH} ${TREND_VIEW_HEIGHT}" preserveAspectRatio="none"><defs>`,
    `<linearGradient id="lms" gradientUnits="userSpaceOnUse" x1="${TREND_X_START}" y1="0" x2="${TREND_X_END}" y2="0">`,
    stop('0%', '#b6a583') + stop('52%', '#b4543f') + stop('100%', '#3f7a4e'),
    '</linearGradient><linearGradient id="lma" x1="0" y1="0" x2="0" y2="1">',
    stop('0%', 'rgba(189,105,74,0.16)') + stop('100%', 'rgba(189,105,74,0)'),
    '</linearGradient></defs>',
    ...Object.values(TREND_TONE_Y).map(
      y => `<line x1="34" y1="${y}" x2="334" y2="${y}" stroke="${remap('#f0e8d9')}" stroke-width="1"/>`,
    ),
    `<path d="${area}" fill="url(#lma)"/>`,
    `<path d="${line}" fill="none" stroke="url(#lms)" stroke-width="3" stroke-linejoin="round" stroke-linecap="round" vector-effect="non-scaling-stroke"/>`,
    '</svg>',
  ].join('')
}

export function trendChartDataUri(entries: readonly TrendEntry[], remap?: ColorRemap): string | undefined {
  const svg = trendChartSvg(entries, remap)
  // No picture becomes undefined, so a caller can leave the image out.
  return svg ? svgDataUri(svg) : undefined
}

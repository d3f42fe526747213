/*
 * Checks the radar and the trend as SVG text, without drawing them: corners, labels and path data
 * are compared as strings.
 */
import { expect, test } from 'vitest'
import type { YearTone } from '../../data/MingshuReportData.ts'
import { trendChartDataUri, trendChartSvg } from './trendChart.ts'
import { wuxingRadarSvg } from './wuxingRadar.ts'

const NONE = { jin: 0, mu: 0, shui: 0, huo: 0, tu: 0 }
/** The corners of the coloured shape, fire first. */
const shapeOf = (svg: string) => /points="([^"]+)" fill="rgba/.exec(svg)?.[1]
const labelsOf = (svg: string) =>
  [...svg.matchAll(/>([火土金水木])<tspan[^>]*>(\d+)/g)].map(([, a, b]) => `${a}${b}`)

// With fire 4 and earth 2, fire reaches the full radius at 80 - 62 = 18 and earth lies halfway.
// With fire 0.6 the scale stays 1, so its corner rises 0.6 × 62 = 37.2 to 42.8, while the label
// rounds to 1.
test.each([
  { counts: NONE, shape: '80.0,80.0 80.0,80.0 80.0,80.0 80.0,80.0 80.0,80.0', labels: '火0 土0 金0 水0 木0' },
  {
    counts: { ...NONE, huo: 4, tu: 2 },
    shape: '80.0,18.0 109.5,70.4 80.0,80.0 80.0,80.0 80.0,80.0',
    labels: '火4 土2 金0 水0 木0',
  },
  {
    counts: { ...NONE, huo: 0.6, tu: 0.5 },
    shape: '80.0,42.8 109.5,70.4 80.0,80.0 80.0,80.0 80.0,80.0',
    labels: '火1 土1 金0 水0 木0',
  },
])('the radar of $labels', ({ counts, shape, labels }) => {
  const svg = wuxingRadarSvg(counts)
  expect(shapeOf(svg)).toBe(shape)
  expect(labelsOf(svg).join(' ')).toBe(labels)
})

const years = (...tones: YearTone[]) => tones.map(tone => ({ tone }))

test('the trend runs evenly through the tones of its years', () => {
  expect(trendChartSvg(years('good', 'neutral', 'bad'))).toContain('d="M40.0,20.0 L184.0,52.0 L328.0,84.0"')
  // The area is closed at y 100, right end first, so that its outline doesn't cross itself.
  expect(trendChartSvg(years('bad', 'good'))).toContain('L328.0,20.0 L328.0,100 L40.0,100 Z"')
  expect(trendChartDataUri(years('good'))).toBeUndefined()
})

test('both charts take every colour through the theme', () => {
  // A colour that skipped the remap would leave its hex or rgba text among the 'none' values.
  const gone = () => 'none'
  const svgs = [wuxingRadarSvg(NONE, gone), trendChartSvg(years('good', 'bad'), gone)]
  expect(svgs.join('')).not.toMatch(/#[0-9a-f]{6}|rgba/)
})

/*
 * Checks the chart helpers on fixed inputs: the cycle of sixty, element lookups, pentagon
 * geometry, SVG text and the search for trigrams. Many cases use input outside the tables or the
 * range, since the helpers must answer it with a fallback. The expected colours also tie the test
 * to the shared element tokens.
 */
import { expect, test } from 'vitest'
import {
  elementKeyInText,
  pairElementKey,
  SEXAGENARY_PAIRS,
  sexagenaryYear,
  stemElementStyle,
  toneCode,
} from './chartSymbols.ts'
import { clampStars, pentagonPoint } from './pentagon.ts'
import { escapeSvgText, svgPointList } from './svgText.ts'
import { findTrigram } from './trigramSymbols.ts'

test('the cycle of sixty holds every pair once and names the years before its start too', () => {
  expect(new Set(SEXAGENARY_PAIRS).size).toBe(60)
  // Stem and branch share one running place, and 10 and 12 are both even, so an even stem never
  // meets an odd branch.
  expect(SEXAGENARY_PAIRS).not.toContain('甲丑')
  // 1900 lies 84 years before the start: -84 leaves -24, plus 60 is 36, which is 庚子.
  expect([1983, 1984, 1990, 2026, 1900].map(sexagenaryYear)).toEqual(['癸亥', '甲子', '庚午', '丙午', '庚子'])
})

test('symbols that no table knows lead to the empty text', () => {
  expect(['金水', '润燥调候', null].map(elementKeyInText)).toEqual(['jin', '', ''])
  expect(['丁亥', ''].map(pairElementKey)).toEqual(['huo', ''])
  expect(stemElementStyle('庚')).toEqual({ cls: 'jin', wxChar: '金', base: '#8c8360', rgb: '140,131,96' })
  expect(stemElementStyle('子')).toEqual({ cls: '', wxChar: '', base: '#383229', rgb: '56,50,41' })
  expect(['good', 'bad', 'neutral', 'constructor'].map(toneCode)).toEqual(['g', 'b', 'n', 'n'])
})

test('a pentagon stands on its base and never reaches beyond level 5', () => {
  const radar = { x: 80, y: 80, radius: 62 }
  const corners = [0, 1, 2, 3, 4].map(axis => pentagonPoint(radar, axis, 5))
  // Level 5 is the full radius, so the top corner lies at 80 - 62 = 18.
  expect(svgPointList(corners)).toBe('80.0,18.0 139.0,60.8 116.4,130.2 43.6,130.2 21.0,60.8')
  // The extra distance goes beyond the radius: 110 - 74 - 12 = 24.
  expect(svgPointList([pentagonPoint({ x: 105, y: 110, radius: 74 }, 0, 5, 12)])).toBe('105.0,24.0')
  // Infinity gives 0, not 5, and the text '3' gives 0 too, since only finite numbers are clamped.
  expect([3.5, 4.4, 7, -2, Number.NaN, Number.POSITIVE_INFINITY, '3'].map(clampStars)).toEqual([
    4, 4, 5, 0, 0, 0, 0,
  ])
})

test('a name can hold the signs of the drawing itself', () => {
  expect(escapeSvgText(`<a & 'b' "c">`)).toBe('&lt;a &amp; &apos;b&apos; &quot;c&quot;&gt;')
})

test('a trigram is found within a text; of several the first of their order counts', () => {
  expect([' 坎 ', '离乾', '坎为水', ' ', null].map(findTrigram)).toEqual(['坎', '乾', '坎', null, null])
})

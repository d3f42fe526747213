/*
 * Checks the brand's pictures by calculation: the logo's outline against the superellipse
 * equation, and both drawings for a name and for references that lead somewhere.
 */
import { expect, test } from 'vitest'
import { APP_ICON_DATA_URI } from './appIconDataUri.ts'
import { BRAND_LOGO_SVG } from './brandLogoSvg.ts'
import { superellipsePath } from './superellipsePath.ts'

test('the logo’s outline follows the curve, not only at its 32 joints', () => {
  const path = superellipsePath({ center: 99.5, radius: 99.5, exponent: 2.76, segments: 32 })
  const points = (path.match(/[\d.]+ [\d.]+/g) ?? []).map(pair => pair.split(' ').map(Number))
  // The starting point, then three for each curve: two handles and an end.
  expect(points).toHaveLength(1 + 32 * 3)
  // Right, lower right diagonal and top. On the diagonal both axes share equally: 99.5 + 99.5 ·
  // 0.5^(1/2.76) ≈ 176.9024.
  for (const point of [
    [199, 99.5],
    [176.9024, 176.9024],
    [99.5, 0],
  ])
    expect(points).toContainEqual(point)

  for (let joint = 0; joint < 32; joint++) {
    // Four points from every third one on, as the end of a curve is the start of the next.
    const [from = [], leave = [], arrive = [], to = []] = points.slice(joint * 3)
    // A cubic Bézier's point at half its way: ends weigh 1, handles 3, over 8.
    const middleOf = (axis: 0 | 1) =>
      (Number(from[axis]) + 3 * Number(leave[axis]) + 3 * Number(arrive[axis]) + Number(to[axis])) / 8
    // On a superellipse the two powers add up to 1, so wrong handles show here even where the
    // joints are right.
    const reach = [middleOf(0), middleOf(1)].map(value => Math.abs((value - 99.5) / 99.5) ** 2.76)
    expect(Number(reach[0]) + Number(reach[1])).toBeCloseTo(1, 2)
  }
})

test('both pictures are complete drawings that name the brand', () => {
  const icon = decodeURIComponent(APP_ICON_DATA_URI.replace('data:image/svg+xml,', ''))
  for (const svg of [BRAND_LOGO_SVG, icon]) {
    const drawing = new DOMParser().parseFromString(svg, 'image/svg+xml').documentElement
    expect(drawing.getAttribute('aria-label')).toBe('塔维')
    // Equal sets mean that no reference leads nowhere and no definition lies idle.
    const defined = [...drawing.querySelectorAll('[id]')].map(({ id }) => id)
    const used = [...svg.matchAll(/url\(#([\w-]+)\)/g)].map(([, id]) => id)
    expect(new Set(used)).toEqual(new Set(defined))
  }
})

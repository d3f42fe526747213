/*
 * Checks the icon tables and the functions that read them: the form of the markup, how colour
 * reaches it, which names are accepted and how data addresses are encoded.
 */
import { expect, test } from 'vitest'
import { artIconDataUri } from './artIcons.ts'
import { type IconName, iconAliasFor, isIconName } from './iconName.ts'
import { iconRegistry } from './iconRegistry.ts'
import { lineIconDataUri, lineIconSvg } from './lineIcons.ts'
import { REPORT_TYPE_ICON } from './reportTypeIcon.ts'
import { taijiIconDataUri } from './taijiIconDataUri.ts'

test('every line icon holds bare shapes that take the colour and width they are given', () => {
  const shapes = Object.entries(iconRegistry)
  expect(shapes).toHaveLength(93)
  for (const [name, markup] of shapes) {
    // Text left over from an SVG file, such as its outer tag or a leading comment, would fail
    // here.
    expect(markup, name).toMatch(/^<(path|circle|line|polyline|polygon|rect) /)
    // A stroke or width on a shape would override the one on the outer tag. Only stroke="none" may
    // stay, for filled parts.
    expect(markup, name).not.toMatch(/svg|stroke-width|stroke="(?!none)/)
  }
})

test('filled parts take the colour of the strokes', () => {
  const play = lineIconSvg('play', '#ffffff')
  expect(play).toContain('stroke="#ffffff"')
  expect(play).toContain('fill="#ffffff" stroke="none"')
  expect(play).not.toContain('__C__')
})

test('an art icon is a known name without a line drawing of its own', () => {
  expect(isIconName('bazi')).toBe(true)
  expect(() => lineIconSvg('bazi')).toThrow(
    'icon has no svg path: bazi（位图型走 <Icon>/art-icon-src，非线性 svg）',
  )
  expect(artIconDataUri('bazi')).toMatch(/^data:image\/svg\+xml,%3Csvg/)
  expect(artIconDataUri('eye')).toBeUndefined()
})

test('names from outside are checked strictly', () => {
  // "toString" is inherited by plain objects, so a lookup that went beyond own keys would let it
  // through.
  expect(['', 5, null, 'toString', 'Eye'].some(isIconName)).toBe(false)
  expect(() => lineIconSvg('toString' as IconName)).toThrow('icon has no svg path: toString')
})

test('each report type has an icon for one colour', () => {
  // The order is that of the keys in REPORT_TYPE_ICON. "eye" is a line icon already and comes back
  // unchanged.
  expect(Object.values(REPORT_TYPE_ICON).map(iconAliasFor)).toEqual([
    'bazi-line',
    'zhanbu-line',
    'hepan-line',
    'zeshi-line',
    'ceming-line',
    'eye',
  ])
})

test('a data address is ink unless told otherwise', () => {
  // Encoded form of stroke="#2f2924".
  expect(lineIconDataUri('eye')).toContain('stroke%3D%22%232f2924%22')
  expect(taijiIconDataUri({ accent: true })).toContain('%23c26011')
  expect(taijiIconDataUri()).not.toContain('%23c26011')
})

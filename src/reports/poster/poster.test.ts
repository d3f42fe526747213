/*
 * Checks the poster's parts without a canvas: the geometry of the styled code, the encoding, the
 * fitting of labels and the choice of template.
 */
import { expect, test, vi } from 'vitest'
import { posterPersona } from '@/shared/charts/posterPersonas.ts'
import { posterLabels } from './posterLabels.ts'
import { posterTemplateUrl } from './posterPictures.ts'
import { buildQrMatrix, encodeQr } from './qrModules.ts'
import { buildStyledQrLayout } from './styledQrLayout.ts'

const allDark = (size: number) => Array.from({ length: size }, () => Array<boolean>(size).fill(true))

test('dots leave room for the eyes and the logo, whose place has a module in its middle', () => {
  // For 21 modules the pad is 21 * 0.32 = 6.72, rounded to 7, and starts at 2 + (21 - 7) / 2 = 9.
  // For 25 it is 8, raised to the odd 9.
  const small = buildStyledQrLayout(allDark(21))
  expect(small).toMatchObject({
    totalUnits: 25,
    logoPad: { x: 9, y: 9, size: 7, rx: 2.1 },
    logo: { x: 9.65, y: 9.65, size: 5.7 },
  })
  expect(small.dots).toHaveLength(21 * 21 - 4 * 7 * 7)
  // The first seven modules of the top row belong to an eye, so the first dot is the eighth: 2 + 7
  // + 0.5 = 9.5.
  expect(small.dots[0]).toEqual({ cx: 9.5, cy: 2.5, r: 0.46 })
  expect(small.eyes.filter(({ size }) => size === 7).map(({ x, y }) => [x, y])).toEqual([
    [2, 2],
    [16, 2],
    [2, 16],
  ])
  expect(buildStyledQrLayout(allDark(25)).logoPad).toMatchObject({ x: 10, y: 10, size: 9 })
})

test('a code has no border of its own; a text too long for any is left out', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  // Seven dark modules and a light one are the top edge of an eye and its separator; a border
  // would put light ones first.
  expect(encodeQr('https://tavik.example', 'Q')[0]?.slice(0, 8)).toEqual([...Array(7).fill(true), false])
  expect([buildQrMatrix(''), warn.mock.calls.length]).toEqual([null, 0])
  expect([buildQrMatrix('好'.repeat(2000)), warn.mock.calls.length]).toEqual([null, 1])
})

// At size 32 six Chinese characters take 192 of 205. Seven take 224, and six with the narrow
// ellipsis 208.64, so five remain.
test.each([
  { name: ' 欧阳见山知微 ', label: '欧阳见山知微' },
  { name: '欧阳见山知微子', label: '欧阳见山知…' },
  { name: 'Maximiliana', label: 'Maximiliana' },
  { name: 'Maximilianus II', label: 'Maximilianu…' },
])('$name fits the poster as $label', ({ name, label }) => {
  expect(posterLabels({ name, age: 29.5 })).toEqual({ name: label, age: '29.5岁' })
})

test('the template is that of the trigram and the gender', () => {
  const persona = posterPersona('乾', 'female')
  expect(persona && posterTemplateUrl(persona)).toContain('/qiantian-mandianren-female-template.min.png?')
  expect([posterPersona(null, 'male'), posterPersona('乾', null)]).toEqual([null, null])
})

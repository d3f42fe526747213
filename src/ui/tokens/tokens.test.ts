/*
 * Pins the edges of the token helpers: which names pass through, fall back or throw, and the exact
 * text that comes out. The expected values are written out rather than read from the tables, so
 * changing one of these colours or sizes means changing it here too.
 */
import { expect, test } from 'vitest'
import { avatarGlyphSize } from './avatarLayout.ts'
import { bubbleLayout } from './bubbleLayout.ts'
import { elementColorVar } from './elementColorVar.ts'
import { isThemeName } from './themeNames.ts'
import { tokenColor } from './tokenColor.ts'
import { type TypographyLevel, typographyStyle } from './typographyTokens.ts'
import { wuxingRgb } from './wuxing.ts'

// No name means the default ink. 'constructor' must come back as written, since a lookup without
// an own-key check would reach an inherited member.
test.each([
  [undefined, '#2f2924'],
  ['cinnabar', '#c26011'],
  ['ochre', '#C26011'],
  ['ink-warm-rgb', '47, 41, 36'],
  ['#123456', '#123456'],
  ['constructor', 'constructor'],
])('the colour of %s is %s', (name, color) => {
  expect(tokenColor(name)).toBe(color)
})

// 'Fire' falls back because the keys are lowercase, and a ready var() reference is returned
// untouched.
test.each([
  ['火', 'var(--cinnabar)'],
  ['fire', 'var(--cinnabar)'],
  ['水', 'var(--dai)'],
  ['Fire', 'var(--ink-soft)'],
  ['', 'var(--ink-soft)'],
  ['constructor', 'var(--ink-soft)'],
  ['var(--jade)', 'var(--jade)'],
])('the element %s is drawn in %s', (element, color) => {
  expect(elementColorVar(element)).toBe(color)
})

test('a typography level spaces its letters only when its table says so', () => {
  expect(typographyStyle('label-sm')).toMatchObject({ fontFamily: 'var(--f-sans)', letterSpacing: '0.5px' })
  expect(typographyStyle('body-md')).not.toHaveProperty('letterSpacing')
  // The cast takes a wrong name past the compiler, so that the runtime check has something to
  // refuse.
  expect(() => typographyStyle('title' as TypographyLevel)).toThrow('unknown typography level: title')
})

test('triplets of the five elements have no spaces', () => {
  // The theme's own -rgb properties differ here: they join with a comma and a space.
  expect(wuxingRgb.huo).toBe('194,106,43')
})

test('a theme name is exact', () => {
  expect(['champagne', 'Champagne', 5].map(isThemeName)).toEqual([true, false, false])
})

test('only the master points onwards, and a queued bubble is dimmed', () => {
  const options = { queued: true, arrow: true }
  expect(bubbleLayout('me', options)).toEqual({ align: 'flex-end', tone: 'me', dimmed: true, arrow: false })
  expect(bubbleLayout('shixiong', options).arrow).toBe(true)
})

test('the glyph of a small avatar stays readable', () => {
  expect([44, 30].map(avatarGlyphSize)).toEqual([18, 16])
})

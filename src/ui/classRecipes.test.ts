/*
 * Checks the class strings that the recipes return, with nothing rendered. Where a whole class
 * name counts, the string is split into a list first. Elsewhere the tests look for substrings or
 * patterns.
 */
import { expect, test } from 'vitest'
import { bubbleClass, buttonClass, noMenuImageClass, settingCellClass } from './classRecipes.ts'

/**
 * On a list `toContain` wants an equal entry; on the bare string it would also be content with
 * part of a longer name.
 */
const classes = (list: string) => list.split(' ')

test('a disabled button that has a fill takes the disabled look, a quiet one fades', () => {
  expect(classes(buttonClass('immersive', { disabled: true }))).toContain('tv-button-disabled')
  const secondary = classes(buttonClass('secondary', { disabled: true }))
  expect(secondary).toContain('opacity-50')
  expect(secondary).not.toContain('tv-button-disabled')
})

test('each size brings its own letter spacing, and quiet hero labels have none', () => {
  expect(classes(buttonClass('primary'))).toContain('tracking-wide')
  expect(buttonClass('primary', { size: 'tall' })).not.toContain('tracking-wide')
  const hero = buttonClass('ritual', { size: 'hero' })
  expect(hero).toContain('text-btn-hero-quiet')
  // Searched in the unsplit string, so that it rules out every class with `tracking` in its name.
  expect(hero).not.toContain('tracking')
})

test('a queued system line keeps its shape without border or shadow', () => {
  const line = bubbleClass('sys', { queued: true, className: 'mt-8' })
  // The `$` pins the caller's class to the very end, behind the queued look.
  expect(line).toMatch(/rounded-full .*opacity-60 mt-8$/)
  expect(line).not.toMatch(/border|shadow/)
})

test('the last row of a group has no rule below it', () => {
  expect(settingCellClass(true, true)).not.toContain('border')
  expect(settingCellClass(false, false)).toContain('border-b')
})

test('blank extra classes leave no trace', () => {
  expect([noMenuImageClass(), noMenuImageClass('  '), noMenuImageClass(' block ')]).toEqual([
    'tv-img-no-menu',
    'tv-img-no-menu',
    'tv-img-no-menu block',
  ])
})

/*
 * Checks that priceCentsText drops trailing zeros of the decimals but keeps those of whole yuan.
 */
import { expect, test } from 'vitest'
import { priceCentsText } from './priceTexts.ts'

test.each([
  [5, '0.05'],
  [100, '1'],
  [110, '1.1'],
  [2905, '29.05'],
  [3000, '30'],
  [100_000, '1000'],
  [0, '0'],
])('%i cents are %s yuan', (cents, text) => {
  expect(priceCentsText(cents)).toBe(text)
})

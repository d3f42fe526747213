/*
 * Pins down what the guards for unknown values accept and refuse. Tables run related guards over
 * the same value, so each row shows where a stricter guard parts from a looser one. The remaining
 * tests filter or map short lists, and what survives is the rule.
 */
import { describe, expect, test } from 'vitest'
import {
  asPlainObject,
  hasExactKeys,
  hasKeys,
  hasKeysWithin,
  isBoundedText,
  isCount,
  isIsoTime,
  isIsoTimestamp,
  isNonNegativeIntegerText,
  isPositiveIntegerText,
  isStringMap,
} from './values.ts'

describe('keys of an object', () => {
  // The keys a and b are required in the first and third column, while the second takes any subset
  // of them. Only the third allows c as well. The list ['a', 'b'] fails throughout, although its
  // entries equal the key names.
  test.each<{ value: unknown; exact: boolean; within: boolean; withOptionalC: boolean }>([
    { value: { a: 1, b: 2 }, exact: true, within: true, withOptionalC: true },
    { value: { a: 1, b: 2, c: 3 }, exact: false, within: false, withOptionalC: true },
    { value: { a: 1 }, exact: false, within: true, withOptionalC: false },
    { value: { a: 1, toString: 2 }, exact: false, within: false, withOptionalC: false },
    { value: ['a', 'b'], exact: false, within: false, withOptionalC: false },
    { value: null, exact: false, within: false, withOptionalC: false },
  ])('$value', ({ value, exact, within, withOptionalC }) => {
    expect(hasExactKeys(value, ['a', 'b'])).toBe(exact)
    expect(hasKeysWithin(value, ['a', 'b'])).toBe(within)
    expect(hasKeys(value, ['a', 'b'], ['c'])).toBe(withOptionalC)
  })

  test('a list is no plain object', () => {
    expect(asPlainObject([])).toBeNull()
  })
})

// The first flag is for isIsoTime, the second for isIsoTimestamp. They differ only in the row with
// four fraction digits. 29 February passes in 2024 and fails in 2026, so the shape alone isn't
// enough.
test.each([
  ['2026-01-31T08:00:00Z', true, true],
  ['2026-01-31T08:00:00.123+08:00', true, true],
  ['2026-01-31T08:00:00.1234Z', false, true],
  ['2024-02-29T23:59:59Z', true, true],
  ['2026-02-29T08:00:00Z', false, false],
  ['2026-13-01T08:00:00Z', false, false],
  ['2026-01-31T24:00:00Z', false, false],
  ['2026-01-31 08:00:00Z', false, false],
  ['2026-01-31T08:00:00', false, false],
  ['2026-01-31T08:00Z', false, false],
  [1769846400000, false, false],
])('%s is a time: %s, with any fraction: %s', (value, isTime, isTimestamp) => {
  expect(isIsoTime(value)).toBe(isTime)
  expect(isIsoTimestamp(value)).toBe(isTimestamp)
})

test('numbers in text have no sign, blank, fraction or leading zero', () => {
  // The text with a line break at its end matters: without the m flag, $ matches only at the very
  // end of the text.
  const texts = ['1', '3990', '0', '01', '-1', '1.5', ' 1', '1\n', '']
  expect(texts.filter(isPositiveIntegerText)).toEqual(['1', '3990'])
  expect(texts.filter(isNonNegativeIntegerText)).toEqual(['1', '3990', '0'])
})

test('counts are safe whole numbers from zero', () => {
  // 2 ** 53 is the first whole number past the safe range, and the text '7' isn't converted.
  expect([0, 7, 2 ** 53, 1.5, -1, '7', Number.NaN].filter(isCount)).toEqual([0, 7])
})

test('the bound of a text counts its blanks, but blanks alone are no text', () => {
  expect(isBoundedText(' a ', 3)).toBe(true)
  expect(isBoundedText(' a ', 2)).toBe(false)
  expect(isBoundedText('   ', 3)).toBe(false)
})

test('a map of texts holds at least one text and nothing else', () => {
  expect([{ a: 'x' }, {}, { a: 'x', b: 1 }].map(isStringMap)).toEqual([true, false, false])
})

/*
 * Pins how credits and minor units become display text, and which inputs give null instead. The
 * functions are pure, so each case is just an input and its text.
 */
import { expect, test } from 'vitest'
import {
  formatCreditAmount,
  formatCreditDifference,
  formatMinorUnits,
  formatThousands,
  toDigitString,
} from './money.ts'

// NaN and Infinity must fail the range check first, because BigInt throws on both.
test.each([
  [' 00120 ', '120'],
  ['1,234', '1234'],
  [12.9, '12'],
  [-3, '0'],
  [Number.NaN, '0'],
  [Number.POSITIVE_INFINITY, '0'],
  [null, '0'],
])('%j credits are %s', (credits, digits) => {
  expect(toDigitString(credits)).toBe(digits)
})

// Four closing zeros decide the form: 30000 loses them and reads "3 万", while 15000 has only three
// and is grouped.
test.each([
  ['30000', '3 万'],
  ['100000000', '10000 万'],
  ['15000', '15,000'],
  ['1234567', '1,234,567'],
  ['999', '999'],
  ['0', null],
  ['007', null],
  ['12a', null],
])('%s credits read %s', (credits, text) => {
  expect(formatCreditAmount(credits)).toBe(text)
})

test.each([
  ['30000', '10000', '2 万'],
  ['1000', '1', '999'],
  ['100', '0', '100'],
  ['99', '100', null],
  ['100', '100', null],
  ['100', '-1', null],
])('%s over %s is %s', (total, part, text) => {
  expect(formatCreditDifference(total, part)).toBe(text)
})

// "5" is padded to "005" before the cut, which leaves "0" and "05".
test.each([
  ['5', '0.05'],
  ['1234', '12.34'],
  ['000900', '9.00'],
  ['', null],
  ['9.9', null],
])('%s minor units read %s', (amountMinor, text) => {
  expect(formatMinorUnits(amountMinor)).toBe(text)
})

test('amounts are shown whole, and never below nothing', () => {
  expect([1234.99, 999, -5].map(formatThousands)).toEqual(['1,234', '999', '0'])
})

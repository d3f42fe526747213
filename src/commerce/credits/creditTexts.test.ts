/*
 * Checks the credit text helpers at their edges: leading zeros, input that isn't digits, rounding
 * and negative amounts.
 */
import { expect, test } from 'vitest'
import { creditWanText, groupCreditDigits, renewalAmountText } from './creditTexts.ts'

// 500 / 1000 is 0.5, which rounds up to one tenth, while 499 falls to none. 9950 makes ten tenths,
// hence "1" without a decimal.
test.each([
  [groupCreditDigits, '0001234567', '1,234,567'],
  [groupCreditDigits, '999', '999'],
  [groupCreditDigits, '000', '0'],
  [groupCreditDigits, '', '0'],
  [groupCreditDigits, '12a', '0'],
  [creditWanText, '499', '0 万'],
  [creditWanText, '500', '0.1 万'],
  [creditWanText, '9950', '1 万'],
  [creditWanText, '12345', '1.2 万'],
  [creditWanText, 'abc', '0 万'],
])('%o writes %s as %s', (write, credits, text) => {
  expect(write(credits)).toBe(text)
})

test('a renewal names its price with both decimals, and never a negative one', () => {
  expect(renewalAmountText(990, 'usd')).toBe('$9.90')
  expect(renewalAmountText(-1, 'CNY')).toBe('¥0.00')
})

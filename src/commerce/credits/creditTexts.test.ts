import { expect, test } from 'vitest'
import { creditWanText, groupCreditDigits, priceCentsText, renewalAmountText } from './creditTexts.ts'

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

test('a renewal names its price with both decimals, and never a negative one', () => {
  expect(renewalAmountText(990, 'usd')).toBe('$9.90')
  expect(renewalAmountText(-1, 'CNY')).toBe('¥0.00')
})

/*
 * Pins down how a billing record becomes the texts of an order card.
 */
import { expect, test } from 'vitest'
import { formatAmountCents, orderRow } from './orderRow.ts'

// A missing currency counts as CNY, whether undefined or null, and the minus sign follows the ¥.
// Text that isn't whole digits comes back without a currency. The last amount is beyond the
// integers a number holds exactly, so converting it would lose digits.
test.each([
  ['12345', undefined, '¥123.45'],
  ['5', 'CNY', '¥0.05'],
  ['-250', null, '¥-2.50'],
  ['0', 'CNY', '¥0.00'],
  ['0001999', 'USD', '19.99 USD'],
  [' 800 ', 'CNY', '¥8.00'],
  ['12.50', 'CNY', '12.50'],
  ['900719925474099301', 'CNY', '¥9007199254740993.01'],
])('%s in %s reads %s', (digits, currency, text) => {
  expect(formatAmountCents(digits, currency)).toBe(text)
})

/**
 * Has both dates, and on different days, so a test can tell which one was used.
 */
const record = {
  orderNo: 'TV1',
  type: 'refund',
  kind: 'subscription_pro',
  amountCents: '-1990',
  currency: 'CNY',
  status: 'succeeded',
  settledAt: '2026-03-01T08:00:00Z',
  createdAt: '2026-02-28T08:00:00Z',
}

test('a record tells what was paid, when it was settled, and how it went', () => {
  expect(orderRow(record)).toEqual({
    typeLabel: '退款',
    kindLabel: '会员订阅',
    statusLabel: '成功',
    amountText: '¥-19.90',
    dateText: '2026-03-01',
    orderNo: 'TV1',
  })
})

test('an amount may come as a number', () => {
  expect(orderRow({ ...record, amountCents: 1990, currency: null }).amountText).toBe('¥19.90')
})

// Plain objects inherit a property called constructor, so a lookup in one would find a function;
// the Map finds nothing and the word stays.
test('an open record has the date of its creation; unknown words stay as they are', () => {
  expect(
    orderRow({ ...record, kind: 'gift', type: 'constructor', status: 'held', settledAt: null }),
  ).toMatchObject({
    kindLabel: 'gift',
    typeLabel: 'constructor',
    statusLabel: 'held',
    dateText: '2026-02-28',
  })
})

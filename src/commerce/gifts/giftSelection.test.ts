/*
 * Checks the path of a choice of cards: what the inventory allows, how a quantity is stepped, how
 * the choice is written to an address and read back, and how it is forgotten. The rules for the
 * length of a gift's message are tested here as well.
 */
import { expect, test } from 'vitest'
import type { ReportCardInventory } from '@/api/commerce/parseReportCardInventory.ts'
import { clampGiftMessage, giftMessageRemaining } from './giftMessage.ts'
import {
  buildGiftSelection,
  consumeGiftSelectionReset,
  formatGiftSelection,
  giftableQuantitiesByType,
  giftableTypes,
  parseGiftSelection,
  requestGiftSelectionReset,
  stepGiftQuantity,
} from './giftSelection.ts'

test('only bought cards without an end can be given', () => {
  // Every group holds two cards, so the sums below tell how many groups passed.
  const group = { expiresAt: null, remainingQuantity: 2, nextInLine: false }
  const inventory: ReportCardInventory = {
    kind: 'ready',
    readAt: '2026-01-01T00:00:00Z',
    types: [
      {
        reportType: 'bazi',
        remainingQuantity: 8,
        earliestExpiresAt: '2026-02-01T00:00:00Z',
        groups: [
          { ...group, source: 'purchase', expiresAt: '2026-02-01T00:00:00Z' },
          { ...group, source: 'purchase' },
          { ...group, source: 'purchase_restore' },
          { ...group, source: 'gift' },
        ],
      },
      {
        reportType: 'liuyao',
        remainingQuantity: 2,
        earliestExpiresAt: null,
        groups: [{ ...group, source: 'signup' }],
      },
    ],
  }
  // The bought group without an end and the restored one count, 2 + 2. The expiring and the
  // received group don't, and the signup cards fail although they never expire.
  expect(giftableTypes(inventory)).toEqual([{ reportType: 'bazi', quantity: 4 }])
  // One entry for each report type, with zero where nothing can be given.
  expect(giftableQuantitiesByType(inventory).map(({ quantity }) => quantity)).toEqual([4, 0, 0, 0, 0, 0])
  expect(giftableTypes({ kind: 'unavailable', reason: 'invalid_payload' })).toEqual([])
})

// In order: the limit of 99 per type, a fractional stock cut to 2, no step below zero, a count
// pulled down from 6 to a stock of 3, and unusable stocks taken as none.
test.each([
  { current: 99, delta: 1, available: 200, next: 99 },
  { current: 2, delta: 1, available: 2.7, next: 2 },
  { current: 0, delta: -1, available: 5, next: 0 },
  { current: 5, delta: 1, available: 3, next: 3 },
  { current: 1, delta: 1, available: Number.NaN, next: 0 },
  { current: 1, delta: 1, available: -4, next: 0 },
])('$current cards and $delta more of $available are $next', ({ current, delta, available, next }) => {
  expect(stepGiftQuantity(current, delta, available)).toBe(next)
})

test('a choice travels in the address; what can’t be read is left out', () => {
  const selection = buildGiftSelection({ bazi: 2, zeshi: 3, liuyao: 0 }, [
    { reportType: 'zeshi' },
    { reportType: 'bazi' },
    { reportType: 'zeshi' },
    { reportType: 'liuyao' },
  ])
  // The order follows the entries, not the chosen counts; the repeated type appears once and the
  // zero is dropped.
  expect(formatGiftSelection(selection)).toBe('zeshi:3,bazi:2')
  expect(parseGiftSelection('zeshi:3,bazi:2')).toEqual(selection)
  // Lost on the way are the second bazi, the unknown type, the zero and the count above 99.
  expect(formatGiftSelection(parseGiftSelection('bazi:2,bazi:5,tarot:1,liuyao:0,hepan:100,zeshi:3'))).toBe(
    'bazi:2,zeshi:3',
  )
  expect(parseGiftSelection('')).toEqual([])
})

test('a message is counted as its reader counts', () => {
  const family = '👨‍👩‍👧'
  // Each family is one grapheme made of several code points, so cutting by string length would
  // tear it apart.
  expect(clampGiftMessage(family.repeat(20))).toBe(family.repeat(18))
  // Ten characters, comma included, leave 8 of 18.
  expect(giftMessageRemaining('愿你在自己的名字里，')).toBe(8)
  expect(giftMessageRemaining(family.repeat(20))).toBe(0)
})

test('a choice is forgotten once', () => {
  requestGiftSelectionReset()
  expect([consumeGiftSelectionReset(), consumeGiftSelectionReset()]).toEqual([true, false])
})

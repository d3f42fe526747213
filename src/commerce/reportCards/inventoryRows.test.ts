/*
 * Checks how stock turns into the rows of the overview, the totals and the groups of a single
 * type. Two small builders make groups and stock, so a test states only source, quantity and
 * expiry.
 */
import { expect, test } from 'vitest'
import type {
  ReportCardGroup,
  ReportCardSource,
  ReportCardStock,
} from '@/api/commerce/parseReportCardInventory.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { cardTypeCount, inventoryGroupRows, inventoryRows, totalCardCount } from './inventoryRows.ts'

/**
 * At 04:00 UTC it is the same calendar day from UTC−4 to UTC+14, so the expected day holds for a
 * machine in any of these zones.
 */
const MARCH_1 = '2026-03-01T04:00:00Z'
const MAY_9 = '2026-05-09T04:00:00Z'

const group = (
  source: ReportCardSource,
  remainingQuantity: number,
  expiresAt: string | null = null,
): ReportCardGroup => ({
  source,
  remainingQuantity,
  expiresAt,
  nextInLine: false,
})

/**
 * Takes the first expiry it meets as the earliest without comparing, so a test must list its
 * groups with the earliest first.
 */
const stock = (reportType: ReportType, ...groups: ReportCardGroup[]): ReportCardStock => ({
  reportType,
  groups,
  remainingQuantity: groups.reduce((sum, { remainingQuantity }) => sum + remainingQuantity, 0),
  earliestExpiresAt: groups.map(({ expiresAt }) => expiresAt).find(time => time !== null) ?? null,
})

test('five cards that never expire lie in a stack of three', () => {
  // Both groups lack an expiry, and 3 + 2 = 5 is the least quantity that shows two cards behind
  // the first.
  const [bazi] = inventoryRows([stock('bazi', group('purchase', 3), group('gift', 2))])
  expect(bazi).toEqual({
    reportType: 'bazi',
    name: '生辰卡',
    quantity: 5,
    expiryText: '长期有效',
    empty: false,
    layers: 2,
  })
})

// A null expiry counts as a different one, which is why a dated card beside an undated one reads
// "最早".
test.each([
  ['all of one day', [group('signup', 1, MARCH_1), group('gift', 1, MARCH_1)], '3月1日到期'],
  ['some of another day', [group('signup', 1, MARCH_1), group('gift', 1, MAY_9)], '最早 3月1日到期'],
  ['some that never expire', [group('signup', 1, MARCH_1), group('gift', 1)], '最早 3月1日到期'],
  ['none', [], null],
])('cards of which %s expire read so', (_, groups, text) => {
  expect(inventoryRows([stock('bazi', ...groups)])[0]?.expiryText).toBe(text)
})

test('cards for face and palm count, but have no row', () => {
  const types = [stock('guanxiang', group('adjustment', 2))]
  expect([totalCardCount(types), cardTypeCount(types)]).toEqual([2, 1])
  // The five listed types keep their rows though the stock has no entry for them.
  expect(inventoryRows(types).map(({ empty }) => empty)).toEqual([true, true, true, true, true])
})

test('cards that never expire are told together by where they came from', () => {
  const rows = inventoryGroupRows([group('purchase', 1), group('gift', 2), group('purchase_restore', 2)])
  // The restored purchase joins the row of the first, 1 + 2 = 3, and that row keeps its place
  // ahead of the gifts.
  expect(rows.map(({ sourceText, quantity }) => [sourceText, quantity])).toEqual([
    ['购买', 3],
    ['好友赠送', 2],
  ])
  // There are two rows here, but nothing expires, so no row has to be spent before a date.
  expect(rows.some(({ nextInLine }) => nextInLine)).toBe(false)
})

test('the cards that expire first are marked, unless there are no others', () => {
  const expiring = group('subscription', 1, MARCH_1)
  expect(inventoryGroupRows([expiring, group('purchase', 1)])).toMatchObject([
    { primaryText: '3月1日到期', sourceText: '会员赠送', nextInLine: true },
    { primaryText: '长期有效', nextInLine: false },
  ])
  // A lone row has nothing to come before, even if it expires.
  expect(inventoryGroupRows([expiring])[0]?.nextInLine).toBe(false)
})

/*
 * Pins down which card answers the parsers accept and what they do with the rest. Balance and
 * inventory never throw in these cases: a body that contradicts itself becomes an "unavailable"
 * result with a reason. Usages drop single broken entries and keep the others, while an unlock
 * answer that makes no sense throws. The builders produce a valid body, and a test replaces just
 * the fields it is about.
 */
import { describe, expect, test } from 'vitest'
import { REPORT_TYPES } from '@/shared/reports/reportTypes.ts'
import type { PlainObject } from '@/shared/values.ts'
import { parseReportCardBalance } from './parseReportCardBalance.ts'
import { parseReportCardInventory } from './parseReportCardInventory.ts'
import { parseReportCardUnlock } from './parseReportCardUnlock.ts'
import { parseReportCardUsages } from './parseReportCardUsages.ts'

const invalid = { kind: 'unavailable', reason: 'invalid_payload' }

describe('the balance', () => {
  // One item for each known type, as a period must cover them all. Remaining 2 and consumed 2 add
  // up to more than the 3 granted, and the period still passes: only `remaining` above `granted`
  // is refused below.
  const items = REPORT_TYPES.map(reportCardType => ({
    reportCardType,
    granted: 3,
    remaining: 2,
    consumed: 2,
  }))
  const period = { batchId: 'b', validFrom: '2026-01-01T00:00:00Z', expiresAt: '2026-02-01T00:00:00Z', items }
  const balance = (change: PlainObject = {}) => ({
    kind: 'ready',
    balance: {
      type: 'report_card_balance',
      schemaVersion: 'report_card_balance.v1',
      currentPeriod: null,
      purchased: [],
      ...change,
    },
  })

  test.each([
    balance(),
    balance({ currentPeriod: period, purchased: [{ reportCardType: 'bazi', remaining: 2 }] }),
  ])('is ready without cards and with many', body => expect(parseReportCardBalance(body)).toEqual(body))

  const twice = { reportCardType: 'bazi', remaining: 1 }
  // Every body here differs from a valid one in a single field. The period ending at the moment it
  // begins shows that the end must lie after the start, and `slice(1)` leaves the first type
  // without an item.
  test.each([
    { name: 'no purchases', change: { purchased: undefined } },
    { name: 'a type bought twice', change: { purchased: [twice, twice] } },
    { name: 'no version', change: { schemaVersion: '' } },
    { name: 'an empty period', change: { currentPeriod: { ...period, expiresAt: period.validFrom } } },
    { name: 'a missing type', change: { currentPeriod: { ...period, items: items.slice(1) } } },
    {
      name: 'more left than granted',
      change: { currentPeriod: { ...period, items: items.map(item => ({ ...item, remaining: 4 })) } },
    },
  ])('can’t be trusted with $name', ({ change }) => {
    expect(parseReportCardBalance(balance(change))).toEqual(invalid)
  })

  test('says why it is unavailable, where the server does', () => {
    // A version that is present but unknown gets its own reason, while the empty one above counts
    // as an invalid payload. A reason sent by the server is passed on only if it is a known one,
    // so `tired` turns into `invalid_payload`.
    const tooNew = { kind: 'unavailable', reason: 'unsupported_schema_version' }
    expect(parseReportCardBalance(balance({ schemaVersion: 'v2' }))).toEqual(tooNew)
    expect(parseReportCardBalance(tooNew)).toEqual(tooNew)
    expect(parseReportCardBalance({ kind: 'unavailable', reason: 'tired' })).toEqual(invalid)
  })
})

describe('the inventory', () => {
  const group = (change: PlainObject = {}) => ({
    source: 'purchase',
    expiresAt: null,
    remainingQuantity: 1,
    nextInLine: false,
    ...change,
  })
  const first = { nextInLine: true }
  // `change` touches the first type only; for the others `index === 0 && change` is `false`, and
  // spreading that adds nothing.
  const inventory = (change: PlainObject = {}) => ({
    kind: 'ready',
    readAt: '2026-01-01T00:00:00Z',
    types: REPORT_TYPES.map((reportType, index) => ({
      reportType,
      remainingQuantity: 0,
      earliestExpiresAt: null,
      groups: [],
      ...(index === 0 && change),
    })),
  })
  // The same moment written in two ways, to tell comparing times from comparing text.
  const noon = '2026-03-01T12:00:00Z'
  const noonInChina = '2026-03-01T20:00:00.000+08:00'

  // The quantities 1 + 2 + 1 give the total of 4. Two groups expire at noon, and the type repeats
  // the spelling of the earlier one. The group that is next in line may expire later than the
  // others.
  test.each([
    { name: 'without cards', change: {} },
    {
      name: 'with the earliest of its times, as the first of two groups writes it',
      change: {
        remainingQuantity: 4,
        earliestExpiresAt: noon,
        groups: [
          group({ ...first, expiresAt: '2026-04-01T00:00:00Z' }),
          group({ expiresAt: noon, remainingQuantity: 2 }),
          group({ expiresAt: noonInChina }),
        ],
      },
    },
  ])('is ready $name', ({ change }) => {
    expect(parseReportCardInventory(inventory(change))).toEqual(inventory(change))
  })

  // The total must equal the sum over the groups, no group may be empty, and with cards left
  // exactly one group is next in line. In the last case the moment is right, but the first group
  // to have it writes `noon`, so the other spelling is refused.
  test.each([
    { name: 'a wrong sum', change: { remainingQuantity: 1 } },
    { name: 'an empty group', change: { groups: [group({ ...first, remainingQuantity: 0 })] } },
    { name: 'two groups in front', change: { remainingQuantity: 2, groups: [group(first), group(first)] } },
    { name: 'no group in front', change: { remainingQuantity: 1, groups: [group()] } },
    { name: 'a type twice', change: { reportType: 'liuyao' } },
    {
      name: 'the same moment in other words',
      change: {
        remainingQuantity: 2,
        earliestExpiresAt: noonInChina,
        groups: [group({ ...first, expiresAt: noon }), group({ expiresAt: noonInChina })],
      },
    },
  ])('can’t be trusted with $name', ({ change }) => {
    expect(parseReportCardInventory(inventory(change))).toEqual(invalid)
  })

  test('passes on only one reason', () => {
    // Unlike the balance, the inventory doesn't pass on `unsupported_schema_version`.
    const unavailable = { kind: 'unavailable', reason: 'inventory_unavailable' }
    expect(parseReportCardInventory(unavailable)).toEqual(unavailable)
    expect(parseReportCardInventory({ ...unavailable, reason: 'unsupported_schema_version' })).toEqual(
      invalid,
    )
  })
})

test('usages lose broken entries, and an empty cursor ends them', () => {
  const usage = {
    artifactId: 'r1',
    reportType: 'bazi',
    skillName: '生辰',
    unlockedAt: '2026-01-01T00:00:00Z',
  }
  // Only the first entry is whole; the others have an empty name, an unreadable time, or are no
  // object.
  const items = [usage, { ...usage, skillName: '' }, { ...usage, unlockedAt: 'now' }, null]
  expect(parseReportCardUsages({ items, nextCursor: '' })).toEqual({ items: [usage], nextCursor: null })
  expect(parseReportCardUsages({ items: [], nextCursor: 'c' }).nextCursor).toBe('c')
  expect(parseReportCardUsages(null)).toEqual({ items: [], nextCursor: null })
})

// An array counts as a non-object here, and `unlocked` is worthless without its ledger id.
test.each([
  { body: [], message: 'report card unlock returned a non-object' },
  { body: { outcome: 'unlocked' }, message: 'report card unlock omitted ledgerId' },
  {
    body: { outcome: 'rejected', reason: 'bored' },
    message: 'report card unlock returned an unknown reject reason',
  },
  { body: { outcome: 'opened' }, message: 'report card unlock returned an unknown outcome' },
])('an unlock answered with $body is a failure', ({ body, message }) => {
  expect(() => parseReportCardUnlock(body)).toThrow(message)
})

test('an unlock tells only its outcome', () => {
  // While unlocking is still under way the ledger id is dropped; once unlocked it is kept, and
  // unknown fields go.
  expect(parseReportCardUnlock({ outcome: 'unlocking', ledgerId: 'l' })).toEqual({ outcome: 'unlocking' })
  const spent = { outcome: 'already_unlocked', ledgerId: 'l' }
  expect(parseReportCardUnlock({ ...spent, extra: 1 })).toEqual(spent)
})

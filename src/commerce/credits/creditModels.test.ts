/*
 * Checks the functions that turn credit data into what cards and lists show: plain objects go in,
 * texts and flags come out, with no rendering and no server. Many cases sit at the edges, such as
 * a total of zero, more used than granted, dates that can't be read and kinds that are absent.
 */
import { expect, test } from 'vitest'
import type { ReportCardBalance } from '@/api/commerce/parseReportCardBalance.ts'
import { REPORT_TYPES } from '@/shared/reports/reportTypes.ts'
import { grantLedgerRow, subscriptionLogRow } from './creditLedgerRows.ts'
import { memberCreditsCard } from './memberCreditsCard.ts'
import { expiryAnnotation, nonSubscriptionCredits } from './nonSubscriptionCredits.ts'
import { renewalNotice } from './renewalNotice.ts'
import { reportCardAllowance } from './reportCardAllowance.ts'

/**
 * 12345 of 100000 is 12.345 percent, which rounds to 12; in units of ten thousand the two read 1.2
 * and 10. The cases below spread this object and change single fields.
 */
const membership = {
  planName: 'Plus',
  totalCredits: '100000',
  usedCredits: '12345',
  periodEnd: '2026-04-05T10:00:00+08:00',
}

test('a member sees what is used of the period, everyone else the way to a membership', () => {
  expect(memberCreditsCard({ memberTier: 'plus', subscription: membership })).toEqual({
    kind: 'active',
    planLabel: 'Plus',
    pillLabel: '升级',
    usedPct: 12,
    usedPctText: '12%',
    usedWanText: '1.2 万',
    totalWanText: '10 万',
    expiryLine: '4/05 到期重置',
  })
  // Twice the total is used, so 200 percent is cut to 100. The empty periodEnd gives no day, and
  // with it no expiry line.
  const overdrawn = { ...membership, usedCredits: '200000', periodEnd: '' }
  expect(memberCreditsCard({ memberTier: 'pro', subscription: overdrawn })).toMatchObject({
    pillLabel: '管理',
    usedPct: 100,
    expiryLine: null,
  })
  // 12345 / 0 is Infinity, which the upper limit alone would turn into 100; the check on the total
  // makes it 0.
  expect(memberCreditsCard({ subscription: { ...membership, totalCredits: '0' } })).toMatchObject({
    usedPct: 0,
  })
  // The object form brings its own currency; 990 cents read 9.9.
  expect(memberCreditsCard({}, { cents: 990, currency: 'USD' })).toMatchObject({
    ctaLabel: '开通会员 · $9.9/月起',
  })
  // A bare 0 is no usable price, so the label goes without one.
  expect(memberCreditsCard({}, 0)).toMatchObject({ kind: 'none', ctaLabel: '开通会员' })
})

// Two times on one day count as a single day. With different days the earliest is named, whatever
// the order of the input, and the text says that only a part expires. 'soon' is dropped, and null
// is left when nothing else is there.
test.each([
  [['2026-04-02T09:00:00+08:00', '2026-04-02T18:00:00+08:00'], '4/02 前有效'],
  [['2026-04-10T09:00:00+08:00', 'soon', '2026-03-31T09:00:00+08:00'], '3/31 部分到期'],
  [['soon'], null],
])('credits that expire at %j read %s', (times, text) => {
  expect(expiryAnnotation(times.map(expiresAt => ({ expiresAt })))).toBe(text)
})

test('credits of a kind that the server leaves out count as none', () => {
  const { totalText, tipRows } = nonSubscriptionCredits({
    nonSubscription: { totalCredits: '5200', byType: { recharge: { credits: '5200' } } },
  })
  expect(totalText).toBe('5,200')
  // The rows keep their order of free, bought and referral, also where only the middle one has
  // credits.
  expect(tipRows.map(({ amountText }) => amountText)).toEqual(['0', '5,200', '0'])
})

test('a period without cards of a type says so', () => {
  // Each type but hepan gets 2 granted and 1 remaining. Four such types add up to 8 and 4, and
  // hepan still gets its row.
  const items = REPORT_TYPES.map(reportCardType => ({
    reportCardType,
    granted: 2,
    remaining: 1,
    consumed: 1,
  })).filter(({ reportCardType }) => reportCardType !== 'hepan')
  const currentPeriod = { batchId: 'b', validFrom: '', expiresAt: '', items }
  const balance = {
    type: 'report_card_balance' as const,
    schemaVersion: 'report_card_balance.v1' as const,
    currentPeriod,
    purchased: [],
  }
  const ready: ReportCardBalance = { kind: 'ready', balance }
  expect(reportCardAllowance(ready, true)).toMatchObject({
    summaryText: '剩 4 / 共 8 张',
    rows: [{ valueText: '剩 1 / 2' }, {}, { label: '合盘', valueText: '不含', muted: true }, {}, {}],
  })
  // Being a member is checked apart from the balance: a ready one alone isn't enough.
  expect(reportCardAllowance(ready, false)).toBeNull()
  expect(reportCardAllowance({ kind: 'unavailable', reason: 'inventory_unavailable' }, true)).toBeNull()
})

test('a renewal without a readable date is near', () => {
  // The empty periodEnd gives no day, so the text falls back to 近期.
  const reminder = { periodEnd: '', amountCents: 3000, currency: 'CNY' }
  expect(renewalNotice({ ...reminder, kind: 'upcoming_charge' }).text).toBe('将于近期自动续费 ¥30.00')
  expect(renewalNotice({ ...reminder, kind: 'lapsed' })).toMatchObject({
    tone: 'danger',
    action: { label: '重新订阅' },
  })
})

test('ledger rows leave out what the server does not know', () => {
  const grant = { id: 'g', credits: '5000', createdAt: '2026-03-03T10:00:00+08:00' }
  expect(
    grantLedgerRow({ ...grant, source: 'signup', expiresAt: '2026-04-02T10:00:00+08:00' }),
  ).toMatchObject({
    typeLabel: '免费赠送',
    metaText: '03/03 · 注册 · 4/02 前有效',
    amountText: '+5,000',
  })
  expect(grantLedgerRow({ ...grant, source: 'recharge', amountPaidCents: 2990 }).metaText).toBe(
    '03/03 · 实付 29.9 元',
  )
  // Paying 0 drops the whole 实付 part, not just its number.
  expect(grantLedgerRow({ ...grant, source: 'recharge', amountPaidCents: 0 }).metaText).toBe('03/03')
  // 'soon' can't be read as a date, so the row's meta text stays empty.
  const log = { id: 's', createdAt: 'soon', amountPaidCents: 990, currency: 'USD' }
  expect(subscriptionLogRow({ ...log, kind: 'renew', planName: 'Plus' })).toMatchObject({
    typeLabel: '自动续费 · Plus',
    metaText: '',
    amountText: '$9.9',
  })
  // 'cancel' has no label and shows as it is; the null plan name leaves no separator behind.
  expect(subscriptionLogRow({ ...log, kind: 'cancel', planName: null }).typeLabel).toBe('cancel')
})

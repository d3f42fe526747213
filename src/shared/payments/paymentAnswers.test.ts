/*
 * Pins how answers from the server and from payment providers are read: payment and hand-off
 * states, ids, product types, WeChat orders and amounts. The cases share one leaning: an unclear
 * state stays pending, and a malformed id or order gives null instead of a partly usable value.
 */
import { expect, test } from 'vitest'
import { isCheckoutAmount, isMinorAmount } from './MinorAmount.ts'
import { handoffStatusKind, isHandoffExpired } from './paymentHandoff.ts'
import { normalizePaymentFlowId, normalizePaymentTransactionId } from './paymentIds.ts'
import { paymentStatusOutcome } from './paymentStatus.ts'
import { isSubscriptionProductType } from './subscriptionProducts.ts'
import { parseAppPayLaunchParams, pickWechatAppPayParams } from './wechatAppPay.ts'

// A failed or closed payment counts as a failure only together with the disposition "release".
// Without it, or with "hold", the outcome stays pending, as it does when there is no answer.
test.each([
  { answer: { status: 'succeeded' }, outcome: 'success' },
  { answer: { status: 'failed', attemptDisposition: 'release' }, outcome: 'fail' },
  { answer: { status: 'closed', attemptDisposition: 'release' }, outcome: 'fail' },
  { answer: { status: 'failed' }, outcome: 'pending' },
  { answer: { status: 'closed', attemptDisposition: 'hold' }, outcome: 'pending' },
  { answer: null, outcome: 'pending' },
])('$answer means $outcome', ({ answer, outcome }) => {
  expect(paymentStatusOutcome(answer)).toBe(outcome)
})

test('a hand-off has succeeded once it is paid, whatever its own status says', () => {
  const payment = { status: 'succeeded', paymentTransactionId: 'tx' }
  // The payment is looked at before the hand-off's own status, so "expired" loses to "succeeded"
  // here.
  expect(handoffStatusKind({ status: 'expired', payment })).toEqual({
    kind: 'succeeded',
    paymentTransactionId: 'tx',
  })
  expect(handoffStatusKind({ status: 'cancelled' })).toEqual({ kind: 'cancelled' })
  // "claimed" is neither expired nor cancelled, so it falls through to pending.
  expect(handoffStatusKind({ status: 'claimed', payment: null })).toEqual({ kind: 'pending' })
})

test('a hand-off without a readable time never expires', () => {
  // One second past the expiry used in the first check.
  const nowMs = Date.parse('2026-01-01T00:00:01Z')
  expect(isHandoffExpired({ handoffId: 'h', expiresAt: '2026-01-01T00:00:00Z' }, nowMs)).toBe(true)
  // Date.parse gives NaN for "soon", and a comparison with NaN is false.
  expect(isHandoffExpired({ handoffId: 'h', expiresAt: 'soon' }, nowMs)).toBe(false)
})

test('ids are taken with blanks around them, and only in their own alphabet', () => {
  const id = '01J0000000000000000000000A'
  expect(normalizePaymentTransactionId(` ${id} `)).toBe(id)
  // Dropping one character leaves 25, and the pattern wants exactly 26.
  expect(normalizePaymentTransactionId(id.slice(1))).toBeNull()
  // The alphabet leaves out the letters i, l, o and u, in either case.
  expect(normalizePaymentTransactionId(id.replace('J', 'U'))).toBeNull()
  expect(normalizePaymentFlowId(` ${'a1'.repeat(16)}\n`)).toBe('a1'.repeat(16))
  // Flow ids are 32 lowercase hex digits; unlike transaction ids, they are matched with regard to
  // case.
  expect(normalizePaymentFlowId('A1'.repeat(16))).toBeNull()
})

// The filter keeps "subscription_max2", a tier that SLOT_TIERS doesn't list, but drops the capital
// in "subscription_Plus".
test('plan changes are no subscription products, unknown tiers are', () => {
  const types = ['subscription_plus', 'subscription_max2', 'subscription_upgrade', 'subscription_renewal']
  expect([...types, 'subscription_Plus', 'recharge', null].filter(isSubscriptionProductType)).toEqual([
    'subscription_plus',
    'subscription_max2',
  ])
})

test('a WeChat order is complete, and exact where the server signed it', () => {
  const order = { appid: 'a', partnerid: 'p', prepayid: 'x', noncestr: 'n', timestamp: '1', sign: 's' }
  expect(parseAppPayLaunchParams({ package: 'Sign=WXPay', ...order })).toEqual({
    ...order,
    package: 'Sign=WXPay',
  })
  // The strict parser refuses an empty package and, in the next check, a key it doesn't know.
  expect(parseAppPayLaunchParams({ ...order, package: '' })).toBeNull()
  expect(parseAppPayLaunchParams({ ...order, extra: '1' })).toBeNull()
  // The lenient reader leaves out both the empty package and the extra key, but a blank required
  // field still gives null.
  expect(pickWechatAppPayParams({ ...order, package: '', extra: '1' })).toEqual(order)
  expect(pickWechatAppPayParams({ ...order, sign: ' ' })).toBeNull()
})

test('a price is whole digits, a checkout amount any text', () => {
  const amounts = ['3990', '39.90', ' '].map(amountMinor => ({ currency: 'CNY', amountMinor }))
  expect(amounts.map(isMinorAmount)).toEqual([true, false, false])
  // "39.90" passes here because a checkout amount needs only bounded text that isn't blank.
  expect(amounts.map(isCheckoutAmount)).toEqual([true, true, false])
  expect(isCheckoutAmount({ currency: 'EUR', amountMinor: '3990' })).toBe(false)
  // Keys must match exactly, so even an empty note spoils the amount.
  expect(isCheckoutAmount({ currency: 'CNY', amountMinor: '3990', note: '' })).toBe(false)
})

/*
 * Checks when a failed turn leads to a purchase offer, which actions it holds and how credit
 * amounts are cleaned.
 */
import { expect, test } from 'vitest'
import { normalizeDigitString, quotaUpsellFromPrecheck } from './quotaUpsell.ts'

test('offers what fits the tier', () => {
  const offer = (precheckIdentityTier: string) =>
    quotaUpsellFromPrecheck('BILLING_QUOTA_EXCEEDED', {
      precheckWouldBlock: 'true',
      precheckIdentityTier,
      precheckEstimatedCredits: '0012',
    })
  expect(offer('none')).toMatchObject({ primaryAction: 'subscribe', secondaryAction: 'recharge' })
  // The variables hold no available credits, so the amount becomes '0' rather than undefined;
  // '0012' loses its leading zeros.
  expect(offer('low')).toMatchObject({
    primaryAction: 'upgrade',
    estimatedCredits: '12',
    availableCredits: '0',
  })
  expect(offer('max')).toMatchObject({ primaryAction: 'recharge', secondaryAction: null })
  // Every plain object inherits toString, so this name would pass a simple `in` check. It must not
  // count as a tier.
  expect(offer('toString')).toBeNull()
})

test('offers nothing when the failure is about something else', () => {
  expect(
    quotaUpsellFromPrecheck('TIMEOUT', { precheckWouldBlock: 'true', precheckIdentityTier: 'low' }),
  ).toBeNull()
  // The right error code isn't enough: without the precheck's 'true' there is no offer.
  expect(quotaUpsellFromPrecheck('BILLING_QUOTA_EXCEEDED', { precheckIdentityTier: 'low' })).toBeNull()
  expect(quotaUpsellFromPrecheck('BILLING_QUOTA_EXCEEDED', undefined)).toBeNull()
})

test.each([
  ['00120', '120'],
  ['000', '0'],
  ['', '0'],
  ['-1', '0'],
  ['1.5', '0'],
  [undefined, '0'],
  [7, '0'],
])('the digits of %s are %s', (value, digits) => expect(normalizeDigitString(value)).toBe(digits))

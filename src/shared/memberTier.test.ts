/*
 * Tests which tier an account overview gives: "free" without a running subscription, the plan's
 * tier with one, and null where a subscriber's plan can't be told.
 */
import { expect, test } from 'vitest'
import { isTierUnclear, memberTierOf } from './memberTier.ts'

test.each([
  { name: 'nothing known yet', overview: null, tier: 'free' },
  { name: 'no subscription', overview: { plan: { slot: 'subscription_pro' } }, tier: 'free' },
  {
    name: 'an ended subscription',
    overview: { subscription: { status: 'canceled' }, plan: { slot: 'subscription_pro' } },
    tier: 'free',
  },
  {
    name: 'a trial of the basic plan',
    overview: { subscription: { status: 'trialing' }, plan: { slot: 'subscription_basic' } },
    tier: 'basic',
  },
  {
    name: 'a cancelled plan that still runs',
    overview: { subscription: { status: 'pending_cancel' }, plan: { slot: 'subscription_pro' } },
    tier: 'pro',
  },
  {
    name: 'a plan this client has no tier for',
    overview: { subscription: { status: 'active' }, plan: { slot: 'constructor' } },
    tier: null,
  },
  {
    name: 'a member without a plan',
    overview: { subscription: { status: 'active' }, plan: null },
    tier: null,
  },
])('$name gives tier $tier', ({ overview, tier }) => {
  expect(memberTierOf(overview)).toBe(tier)
  // A tier is unclear exactly when it is null; "free" is a clear answer.
  expect(isTierUnclear(overview)).toBe(tier === null)
})

test('who may be a member or not has no clear tier', () => {
  // A subscription without a status is unclear even beside a plan.
  expect(isTierUnclear({ subscription: {}, plan: { slot: 'subscription_plus' } })).toBe(true)
})

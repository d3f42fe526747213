/*
 * Checks what the guide offers to visitors and members, with and without a catalog, a card for
 * sale or a tier that helps. One catalog of three tiers and one card serve throughout, and the
 * tests vary the overview, the report type and which of the two is there.
 */
import { expect, test } from 'vitest'
import type { ReportCardGuideCatalog } from '@/api/commerce/parseReportCardGuideCatalog.ts'
import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import type { ReportType } from '@/shared/reports/reportTypes.ts'
import { buildUnlockGuide as build } from './buildUnlockGuide.ts'

const card: ReportCardOffer = {
  orgSkuId: 'sku',
  reportCardType: 'liuyao',
  packQuantity: 1,
  title: '解象卡',
  priceAmount: '990',
  currency: 'CNY',
}
/**
 * The status is "expired", yet the tests below count its holder as a member: what matters to the
 * guide is that a subscription is there.
 */
const subscription = { id: 's', status: 'expired' }
const cardsPerMonth = { bazi: 0, liuyao: 2, hepan: 0, zeshi: 0, ceming: 0 }

/**
 * Fills in the text for a card that isn't for sale, so that a test can tell by "买不到" that the
 * guide used it.
 */
const buildUnlockGuide = (
  overview: Parameters<typeof build>[0],
  type: ReportType | null,
  offer: ReportCardOffer | null,
  offers: ReportCardGuideCatalog | null,
) => build(overview, type, offer, offers, '买不到')

/**
 * The tiers stand from highest to lowest, so taking the first in the list wouldn't pass for the
 * lowest that helps. The map at the end gives Basic no "liuyao" cards and the other two 2 a month.
 */
const catalog: ReportCardGuideCatalog = {
  offers: [],
  firstPurchaseEligible: false,
  subscriptionTiers: [
    {
      productType: 'subscription_pro',
      rank: 3,
      title: 'Pro',
      priceAmount: '9900',
      firstPurchasePriceCents: null,
    },
    {
      productType: 'subscription_plus',
      rank: 2,
      title: 'Plus',
      priceAmount: '1990',
      firstPurchasePriceCents: 900,
    },
    {
      productType: 'subscription_basic',
      rank: 1,
      title: 'Basic',
      priceAmount: '990',
      firstPurchasePriceCents: null,
    },
  ].map(tier => ({
    ...tier,
    reportAllowance: tier.rank > 1 ? cardsPerMonth : { ...cardsPerMonth, liuyao: 0 },
  })),
}

test('a visitor is offered the cheapest membership that brings such cards, or one card', () => {
  // Basic costs less but brings no such cards, so Plus is named: 1990 cents read as 19.9.
  expect(buildUnlockGuide(null, 'liuyao', card, catalog)).toEqual({
    tier: 'none',
    title: '解象卡不足',
    subline: 'Plus 19.9 元/月起，每月赠解象卡',
    primaryLabel: '开通会员 · 解锁',
    primaryRoute: 'subscribe',
    secondaryLabel: '直接购买 9.90 元/次',
    secondaryRoute: 'buy',
  })
  // Eligibility alone changes the price: Plus has a first price of 900 cents, which now replaces
  // the 1990.
  const firstTime = { ...catalog, firstPurchaseEligible: true }
  expect(buildUnlockGuide(null, 'liuyao', card, firstTime).subline).toBe('Plus 9 元/月起，每月赠解象卡')
})

test('without a catalog the guide promises no price', () => {
  expect(buildUnlockGuide(null, 'liuyao', null, null).subline).toBe('开通会员，每月赠解象卡')
  // Without a report type the general card name steps in, and without an offer the second button
  // is gone, label and route together.
  expect(buildUnlockGuide(null, null, null, null)).toMatchObject({
    title: '报告卡不足',
    subline: '开通会员，每月赠报告卡',
    secondaryLabel: null,
    secondaryRoute: null,
  })
})

/**
 * Without a slot the user has a subscription but no known plan.
 */
const member = (slot?: string) => ({ subscription, plan: slot ? { slot } : null })

test('a member is told of higher tiers that bring such cards; without a catalog one may', () => {
  const upgrade = { tier: 'upgradable', subline: '升级更高档，解象卡更多', secondaryRoute: 'buy' }
  // A Plus member has rank 2, and Pro with rank 3 still brings "liuyao" cards.
  expect(buildUnlockGuide(member('subscription_plus'), 'liuyao', card, catalog)).toMatchObject(upgrade)
  expect(buildUnlockGuide(member(), 'liuyao', card, null)).toMatchObject(upgrade)
})

// Fields left out take the defaults in the test below. A default replaces only undefined, so the
// explicit null for offers does reach the function as a missing catalog.
test.each<{ name: string; slot?: string; type?: ReportType; offers?: null; subline?: string }>([
  { name: 'holds the highest tier', slot: 'subscription_pro', subline: '本期赠送的解象卡已用完' },
  { name: 'wants what no tier brings', type: 'hepan' },
  { name: 'is a member, and wants what no tier brings', slot: 'subscription_basic', type: 'hepan' },
  { name: 'wants a face read', type: 'guanxiang' },
  { name: 'wants a face read, while nobody knows the tiers', type: 'guanxiang', offers: null },
  { name: 'holds the highest tier, and wants a face read', slot: 'subscription_pro', type: 'guanxiang' },
])(
  'who $name is offered a card alone',
  ({ slot, type = 'liuyao', offers = catalog, subline = '9.90 元/次' }) => {
    const overview = slot ? member(slot) : null
    const guide = { subline, primaryRoute: 'buy', secondaryLabel: null }
    expect(buildUnlockGuide(overview, type, card, offers)).toMatchObject(guide)
    // With no card for sale the same users get a button that merely closes the guide. This holds
    // for the highest tier too, whose text about used-up cards gives way to the reason.
    const refusal = { subline: '买不到', primaryRoute: 'close', secondaryLabel: null }
    expect(buildUnlockGuide(overview, type, null, offers)).toMatchObject(refusal)
  },
)

import { expect, test } from 'vitest'
import type { ReportCardGuideCatalog } from '@/api/commerce/parseReportCardGuideCatalog.ts'
import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import { buildUnlockGuide } from './buildUnlockGuide.ts'

const card: ReportCardOffer = {
  orgSkuId: 'sku',
  reportCardType: 'liuyao',
  packQuantity: 1,
  title: '解象卡',
  priceAmount: '990',
  currency: 'CNY',
}
const subscription = { id: 's', status: 'expired' }
const cardsPerMonth = { bazi: 0, liuyao: 2, hepan: 0, zeshi: 0, ceming: 0 }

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
  expect(buildUnlockGuide(null, 'liuyao', card, catalog)).toEqual({
    tier: 'none',
    title: '解象卡不足',
    subline: 'Plus 19.9 元/月起，每月赠解象卡',
    primaryLabel: '开通会员 · 解锁',
    primaryRoute: 'subscribe',
    secondaryLabel: '直接购买 9.90 元/次',
    secondaryRoute: 'buy',
  })
  const firstTime = { ...catalog, firstPurchaseEligible: true }
  expect(buildUnlockGuide(null, 'liuyao', card, firstTime).subline).toBe('Plus 9 元/月起，每月赠解象卡')
})

test('without a catalog, or for a face reading, the guide promises no price', () => {
  expect(buildUnlockGuide(null, 'guanxiang', null, catalog).subline).toBe('开通会员，每月赠观相卡')
  expect(buildUnlockGuide(null, null, null, null)).toMatchObject({
    title: '报告卡不足',
    subline: '开通会员，每月赠报告卡',
    secondaryLabel: null,
    secondaryRoute: null,
  })
})

test('a member of the highest tier can only buy a card; without one for sale, the guide names upgrades', () => {
  const member = { subscription, plan: { slot: 'subscription_pro' } }
  expect(buildUnlockGuide(member, 'liuyao', card, catalog)).toMatchObject({
    tier: 'highest',
    subline: '本期赠送的解象卡已用完',
    primaryLabel: '购买解象卡 · 解锁',
    primaryRoute: 'buy',
    secondaryLabel: null,
  })
  expect(buildUnlockGuide(member, 'liuyao', null, catalog).primaryRoute).toBe('upgrade')
  expect(buildUnlockGuide({ subscription }, 'liuyao', card, null)).toMatchObject({
    tier: 'upgradable',
    subline: '升级更高档，解象卡更多',
    secondaryRoute: 'buy',
  })
})

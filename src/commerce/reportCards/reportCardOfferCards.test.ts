/*
 * Checks how offers become cards on the buy page: which price is shown and struck, in what order
 * they stand, and how packs are counted.
 */
import { expect, test } from 'vitest'
import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import { cardArrivalLine, cardPurchaseLine, reportCardOfferCards } from './reportCardOfferCards.ts'

const single: ReportCardOffer = {
  orgSkuId: 'single',
  reportCardType: 'bazi',
  packQuantity: 1,
  title: ' 生辰卡 ',
  priceAmount: '990',
  currency: 'CNY',
}
const pack = { ...single, orgSkuId: 'pack', packQuantity: 5, priceAmount: '4500' }

test('a campaign shows both prices; one that saves nothing is none', () => {
  // Both amounts are in cents: 3900 is paid and shown as ¥39, while the list price of 4500 is
  // struck as ¥45.
  const [card] = reportCardOfferCards([{ ...pack, campaignPriceCents: 3900 }])
  expect(card).toMatchObject({
    name: '生辰卡',
    priceMain: '¥39',
    listPriceStruck: '¥45',
    priceUnit: '/ 5张',
    desc: '可解锁5份生辰报告。',
  })
  const [same] = reportCardOfferCards([{ ...pack, campaignPriceCents: 4500 }])
  expect(same).toMatchObject({ priceMain: '¥45', listPriceStruck: null })
})

test('the dearest offer comes first, by what is paid, and face readings are not for sale', () => {
  // Listed at ¥99 but sold for ¥1, so it comes last: the order is 4500, 990, 100.
  const cheapened = { ...pack, orgSkuId: 'cheapened', priceAmount: '9900', campaignPriceCents: 100 }
  const face = { ...pack, reportCardType: 'guanxiang' as const }
  const cards = reportCardOfferCards([cheapened, face, single, pack])
  expect(cards.map(({ offer }) => offer.orgSkuId)).toEqual(['pack', 'single', 'cheapened'])
})

test('packs are counted in cards', () => {
  // Three packs of five are 15 cards; two of them, below, are 10.
  expect(cardPurchaseLine(pack, 3)).toBe('生辰卡 × 15，长期有效')
  expect(cardArrivalLine(pack, 2)).toBe('已到账 10 张生辰卡，长期有效')
})

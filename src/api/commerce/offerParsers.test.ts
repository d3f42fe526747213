/*
 * Sets how much each catalog parser forgives. Offers of report cards and credits fail as a whole
 * on one bad entry, the general listing loses just the malformed fields, and the guide leaves out
 * broken memberships but insists on its own basic fields. The upgrade quote falls back to the
 * regular price, yet throws where there is none. The fixtures at the top are sound entries that
 * the tests alter by spreading changes over them.
 */
import { describe, expect, test } from 'vitest'
import type { PlainObject } from '@/shared/values.ts'
import { normalizeUpgradeQuote } from './normalizeUpgradeQuote.ts'
import { parseCreditPackOffers } from './parseCreditPackOffers.ts'
import { parseOrgSkuListing } from './parseOrgSkuListing.ts'
import { parseReportCardGuideCatalog } from './parseReportCardGuideCatalog.ts'
import { parseReportCardOffers } from './parseReportCardOffers.ts'
import { ReportCardPurchaseContractError } from './ReportCardPurchaseContractError.ts'

/**
 * Prices are digits in text, while packQuantity must be a real number.
 */
const card = {
  orgSkuId: 'card-1',
  reportCardType: 'bazi',
  packQuantity: 1,
  title: '生辰卡',
  priceAmount: '1990',
  currency: 'CNY',
}
const pack = {
  orgSkuId: 'pack-1',
  credits: '30000',
  title: '3 万积分',
  priceAmount: '3000',
  priceText: '¥30',
  currency: 'CNY',
}
/**
 * Names each of the five types, with zero for those not included. An allowance with a type missing
 * or one too many is malformed.
 */
const allowance = { bazi: 1, liuyao: 2, hepan: 0, zeshi: 0, ceming: 0 }
const tier = {
  productType: 'subscription_plus',
  rank: 2,
  title: 'Plus',
  priceAmount: '4900',
  firstPurchasePriceCents: null,
}

/**
 * The first argument alters the card, the second adds fields beside the list of offers.
 */
const cards = (change: PlainObject, more: PlainObject = {}) => ({
  reportCardOffers: [{ ...card, ...change }],
  ...more,
})

describe('offers of report cards', () => {
  // Both 1500 and 990 name card-1, and the later 990 is taken. The note does not reach the offer,
  // and the price for an unknown id is ignored as long as it is valid.
  test('take their campaign price from the list of prices, the later of two', () => {
    const skuCampaignUnitPrices = [
      { orgSkuId: 'card-1', campaignPriceCents: 1500 },
      { orgSkuId: 'card-1', campaignPriceCents: 990, note: 'new year' },
      { orgSkuId: 'other', campaignPriceCents: 1 },
    ]
    expect(parseReportCardOffers(cards({}, { skuCampaignUnitPrices }))).toEqual([
      { ...card, campaignPriceCents: 990 },
    ])
    // An empty list is a valid answer; a missing one is an error, as the next table shows.
    expect(parseReportCardOffers({ reportCardOffers: [] })).toEqual([])
  })

  const offer = 'invalid report-card offer payload'
  // Two rows show the order and reach of the checks. Prices that are null are reported before the
  // offer's empty title, so prices are read first. A price of 0 fails everything even though it
  // belongs to no listed offer.
  test.each([
    { name: 'no list', body: { items: [] }, message: 'report-card offer list is missing' },
    { name: 'a price of its own', body: cards({ campaignPriceCents: 1 }), message: offer },
    { name: 'a long title', body: cards({ title: '卡'.repeat(201) }), message: offer },
    { name: 'half a card', body: cards({ packQuantity: 1.5 }), message: offer },
    { name: 'a quantity in text', body: cards({ packQuantity: '2' }), message: offer },
    { name: 'a price of nothing', body: cards({ priceAmount: '0' }), message: offer },
    {
      name: 'prices that are no list, before a bad offer',
      body: cards({ title: '' }, { skuCampaignUnitPrices: null }),
      message: 'invalid skuCampaignUnitPrices',
    },
    {
      name: 'a bad price that no offer uses',
      body: cards({}, { skuCampaignUnitPrices: [{ orgSkuId: 'other', campaignPriceCents: 0 }] }),
      message: 'invalid skuCampaignUnitPrices entry',
    },
  ])('fail as a whole with $name', ({ body, message }) => {
    // Given an error object, toThrow compares the whole message, so 'invalid
    // skuCampaignUnitPrices' does not pass for the longer one about an entry.
    expect(() => parseReportCardOffers(body)).toThrow(new ReportCardPurchaseContractError(message))
  })
})

test('offers of credits are as strict', () => {
  expect(parseCreditPackOffers({ creditPackOffers: [pack] })).toEqual([pack])
  expect(() => parseCreditPackOffers({})).toThrow('credit-pack offer list is missing')
  for (const change of [{ credits: 30000 }, { priceText: '¥'.repeat(33) }, { currency: 'EUR' }]) {
    // The sound pack comes first, to show that it is not returned when the one after it fails.
    // Credits must be text, so the number 30000 is refused.
    const creditPackOffers = [pack, { ...pack, ...change }]
    expect(() => parseCreditPackOffers({ creditPackOffers })).toThrow('invalid credit-pack offer payload')
  }
})

// Loses fields, not entries: b keeps its id but drops an allowance with a sixth type and the
// amount '012' with its leading zero. The unknown key extra and the entry 'text' stay. The flag
// must be a boolean, so 'true' is removed.
test('the listing loses only what is malformed', () => {
  const good = { id: 'a', reportAllowance: allowance, reportAllowanceValueAmount: '0', extra: 1 }
  const bad = { id: 'b', reportAllowance: { ...allowance, guanxiang: 1 }, reportAllowanceValueAmount: '012' }
  expect(
    parseOrgSkuListing({
      orgName: '塔维',
      items: [good, bad, 'text'],
      subscriptionTermOffers: [{ id: 'c', reportAllowance: { ...allowance, bazi: -1 } }],
      xpayAutoRenewVisible: 'true',
    }),
  ).toEqual({ orgName: '塔维', items: [good, { id: 'b' }, 'text'], subscriptionTermOffers: [{ id: 'c' }] })

  // With no items the listing comes back as it was, even with the malformed allowance that is
  // cleaned away above. Its flag of false is kept as well.
  const untouched = { subscriptionTermOffers: [bad], xpayAutoRenewVisible: false }
  expect(parseOrgSkuListing(untouched)).toEqual(untouched)
  expect(parseOrgSkuListing(null)).toBeNull()
})

test('the guide keeps sound memberships and leaves broken ones out', () => {
  // Undefined is not null here: a null first price says that there is none and is accepted, while
  // a missing one costs the membership its place.
  const withoutFirstPrice = { ...tier, firstPurchasePriceCents: undefined }
  // The first two survive. The second may lack a currency, and its incomplete allowance is dropped
  // without losing the tier. The others fail on first price, currency, product type and not being
  // an object.
  const items = [
    { ...tier, id: 'a', currency: 'CNY', reportAllowance: allowance },
    { ...tier, title: 'without a currency', reportAllowance: { bazi: 1 } },
    withoutFirstPrice,
    { ...tier, currency: 'EUR' },
    { ...tier, productType: 'tip' },
    null,
  ]
  const guide = parseReportCardGuideCatalog({ ...cards({}), firstPurchaseEligible: true, items })
  // The id of the first item is gone, since tiers carry over known fields alone.
  expect(guide).toEqual({
    offers: [card],
    firstPurchaseEligible: true,
    subscriptionTiers: [
      { ...tier, currency: 'CNY', reportAllowance: allowance },
      { ...tier, title: 'without a currency' },
    ],
  })
  // Sound offers and items are not enough: without firstPurchaseEligible the whole guide is
  // refused.
  expect(() => parseReportCardGuideCatalog({ ...cards({}), items })).toThrow(
    'report-card guide catalog is missing',
  )
})

test('an upgrade costs what the server asks, at most the regular price, and never nothing', () => {
  const quote = { diffCents: 4000, payableDiffCents: 3000, residualCents: 1000, currency: 'CNY' }
  expect(normalizeUpgradeQuote(quote)).toEqual(quote)
  // A payable price of 0, one above the regular 4000 and a missing one all fall back to 4000. The
  // 3000 of the sound quote stands.
  for (const payableDiffCents of [0, 5000, null]) {
    expect(normalizeUpgradeQuote({ ...quote, payableDiffCents }).payableDiffCents).toBe(4000)
  }
  // There is no fallback for the regular price itself. The text '4000' is refused too, as it is
  // not converted to a number.
  for (const diffCents of [undefined, 0, -500, '4000']) {
    expect(() => normalizeUpgradeQuote({ ...quote, diffCents })).toThrow('has no price')
  }
})

/*
 * Checks in a table what a query ends up selling, and then the wording after a payment. The helper
 * order runs the same chain as the checkout, from query to product, catalog entry and order, and
 * flattens the outcome into one string, so that a row can expect a sale or a refusal alike. No
 * hook or server is involved.
 */
import { expect, test, vi } from 'vitest'
import type { OrgSku, OrgSkuCatalog } from '@/api/commerce/parseOrgSkuListing.ts'
import { checkoutOrderOf, checkoutProductOf, entryOf, productNameOf } from './checkoutProduct.ts'
import { checkoutResult } from './checkoutResult.ts'

/**
 * Both offers get the same title and price, so only the id tells which one was picked.
 */
const sku = (id: string, cycleMonths: number): OrgSku => ({
  id,
  productType: 'subscription_plus',
  cycleMonths,
  title: 'Plus',
  priceAmount: '3990',
  status: 'active',
  effectiveFrom: '2026-01-01T00:00:00Z',
})
/**
 * The year is only among the term offers, which entryOf prefers when the query names an offer or a
 * term.
 */
const catalog: OrgSkuCatalog = {
  items: [sku('month', 1)],
  subscriptionTermOffers: [sku('month', 1), sku('year', 12)],
}

/** What the address sells, or why not. */
function order(
  query: Record<string, string>,
  listing: OrgSkuCatalog | undefined = catalog,
  membershipId?: string,
) {
  // Three kinds of outcome: "nothing" for a query that is no product, the refusal text as it is,
  // or name and offer id. An order without an offer id ends in "null".
  const product = checkoutProductOf(query)
  if (!product) return 'nothing'
  const entry = entryOf(product, listing)
  const wanted = checkoutOrderOf(product, entry, membershipId)
  return typeof wanted === 'string' ? wanted : `${productNameOf(product, entry)}: ${wanted.orgSkuId}`
}

const plus = { productType: 'subscription_plus' }
/**
 * Without a target there is no tier, so this query alone is refused. The rows below add the tier
 * under either of its two parameter names.
 */
const upgrade = { productType: 'subscription_upgrade' }

test.each([
  { name: 'a tier is sold as it is now', query: plus, sold: 'Plus: month' },
  { name: 'a term may be named', query: { ...plus, cycleMonths: '12' }, sold: 'Plus: year' },
  { name: 'or one offer', query: { ...plus, orgSkuId: ' year ' }, sold: 'Plus: year' },
  {
    name: 'an offer that is gone isn’t replaced',
    query: { ...plus, orgSkuId: 'old' },
    sold: '商品信息已变化，请刷新后重试',
  },
  {
    name: 'without a catalog the server finds the tier, and its type names it',
    query: { ...plus, productName: '加微信领取' },
    listing: {},
    sold: '塔维会员订阅 · Plus: null',
  },
  { name: 'an upgrade needs its tier', query: upgrade, sold: '缺少升档目标方案,请返回会员页重新选择。' },
  {
    name: 'and the membership that it begins from',
    query: { ...upgrade, target: 'subscription_plus' },
    sold: '升档商品信息已变化，请刷新后重试',
  },
  {
    name: 'then it is sold',
    query: { ...upgrade, targetProductType: 'subscription_plus' },
    membershipId: 's',
    sold: '塔维会员升档 · Plus: month',
  },
  {
    name: 'credits have a page of their own',
    query: { productType: 'recharge' },
    sold: '当前商品不可购买,请返回后重新选择。',
  },
  { name: 'no other thing is sold', query: { productType: 'tip' }, sold: 'nothing' },
])('$name', ({ query, listing, membershipId, sold }) => {
  // Rows without a listing pass undefined, which brings in the default catalog; the row with an
  // empty object really tests without offers.
  expect(order(query, listing, membershipId)).toBe(sold)
})

test('the result says what holds now, and less where the server can’t be asked', () => {
  // The day is a local one: 16:00 UTC on 30 June is midnight of 1 July in Shanghai. In another
  // zone the expected date could differ.
  vi.stubEnv('TZ', 'Asia/Shanghai')
  const plan = { slot: 'subscription_plus', skuTitle: 'Plus', currentPeriodEnd: '2026-06-30T16:00:00Z' }
  const names = { productName: '会员', providerName: '塔维' }
  expect(checkoutResult({ plan }, names)).toMatchObject({
    note: '本期已开通',
    desc: '自动续费尚未开通\nPlus可用到2026-07-01,到期后不会扣费\n本期权益和积分不受影响\nPlus · 已生效 · 提供方 塔维\n会员有效期至 2026-07-01',
  })
  // Without an overview there is no end date: the lead gets shorter, the last line is dropped, and
  // the title falls back to the product name.
  expect(checkoutResult(null, names).desc).toBe(
    '自动续费尚未开通,本期权益不受影响\n本期权益和积分不受影响\n会员 · 已生效 · 提供方 塔维',
  )
})

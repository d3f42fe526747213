/*
 * Drives the operator client against a fake HTTP layer and checks both directions: where a call's
 * fields end up in the request, and what its answer is turned into or rejected for. startConsole
 * hands back the client together with the list of requests it has sent, so a test can look into
 * them or show that none went out. The record fixtures are valid answers, and the failing cases
 * are made from them by overriding fields.
 */
import { expect, test } from 'vitest'
import { apiConfig } from '@/platform/http/apiConfig.ts'
import type { HttpRequest } from '@/platform/http/httpClient.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { createOperatorClient } from './createOperatorClient.ts'

/**
 * The same `data` answers every request, whatever the endpoint. An Error is thrown instead, after
 * the request has been recorded.
 */
function startConsole(data: unknown = {}, headers: Record<string, string> = {}) {
  const sent: HttpRequest[] = []
  const client = createOperatorClient({
    http: {
      async request(request) {
        sent.push(request)
        if (data instanceof Error) throw data
        return { status: 200, headers, data }
      },
    },
    config: { ...apiConfig, baseUrl: '/api', defaultHeaders: { 'x-tavik-client': 'user-ui' } },
    withSessionRefresh: (request, send) => send(request),
  })
  return { client, sent }
}

test('fields go into the path, the query, the body or a header of their own', async () => {
  const { client, sent } = startConsole()
  const tags = ['a', 'b']
  // The list becomes 'a,b' and 0 is kept as '0', while the false flag, the empty cursor and the
  // undefined provider are dropped.
  await client.adminFinanceCosts({ tags, limit: 0, includeAll: false, cursor: '', provider: undefined })
  await client.adminRevokeReportCardLot({ lotId: 'a/b', quantity: 2, idempotencyKey: 'k-1' })
  await client.deleteKnowledgeEntry({ entryId: 'e', expectedVersion: 3 })
  // No header is declared for this endpoint, so its key stays in the body, unlike the one of the
  // revocation above.
  await client.adminAdjustUserCredits({ idempotencyKey: 'k-2' })
  expect(sent).toMatchObject([
    { method: 'GET', query: { tags: 'a,b', limit: '0' } },
    {
      url: expect.stringMatching(/a%2Fb\/revoke$/),
      body: { quantity: 2 },
      headers: { 'Idempotency-Key': 'k-1' },
    },
    { method: 'DELETE', headers: { 'If-Match-Version': '3', 'x-tavik-client': 'user-ui' } },
    { body: { idempotencyKey: 'k-2' } },
  ])
  // toMatchObject lets further keys pass. Only these exact comparisons show that the dropped
  // filters are gone, and that lotId and the key have left the body.
  expect(sent[0]?.query).toEqual({ tags: 'a,b', limit: '0' })
  expect(sent[1]?.body).toEqual({ quantity: 2 })
})

test('people are looked up only by something, and may be unknown', async () => {
  const { client, sent } = startConsole({ items: [{ actorId: 7, boundKol: { orgId: 'o' } }] })
  // Blank ids are filtered out first; with none left the client answers [] without a request.
  expect(await client.adminListReportCardActorProfiles({ actorIds: ['', ''] })).toEqual([])
  expect(sent).toEqual([])
  // The repeated id is asked for once. In the answer the numeric 7 becomes '7', and a missing
  // organisation name falls back to its orgId.
  expect(await client.adminListReportCardActorProfiles({ actorIds: ['7', '7'] })).toMatchObject([
    { actorId: '7', displayName: null, boundKol: { orgId: 'o', name: 'o', status: 'unknown' } },
  ])
  expect(sent[0]?.query).toEqual({ actorIds: '7' })

  // Only a 404 means that nobody has this number. Other failures must stay errors, or an outage
  // would look like an unknown person.
  const unknown = startConsole(new HttpError('http', 'HTTP 404', { status: 404 })).client
  expect(await unknown.adminResolveUser({ phone: '1' })).toBeNull()
  const broken = startConsole(new HttpError('http', 'HTTP 500', { status: 500 })).client
  await expect(broken.adminResolveUser({ phone: '1' })).rejects.toThrow('HTTP 500')
})

test('report-card records are complete, whatever the server leaves out', async () => {
  const { client } = startConsole({ items: [{ lotId: 'l', createdAt: 'then', further: 1 }], nextCursor: 'n' })
  const lots = await client.adminListReportCardLots()
  expect(lots).toMatchObject({
    nextCursor: 'n',
    items: [{ status: 'unknown', updatedAt: 'then', further: 1 }],
  })
  // The same answer is read as runs here: unlike lots, runs don't pass on fields they don't know.
  const runs = await client.adminListReportCardReconcileRuns()
  expect(runs.items[0]).toMatchObject({ triggerType: 'unknown', finishedAt: null })
  expect(runs.items[0]).not.toHaveProperty('further')
})

test('a decision about a case names the version it was made on, and the next one', async () => {
  const { client, sent } = startConsole()
  const decision = {
    caseId: 'c',
    action: 'resolve',
    expectedVersion: 4,
    disposition: 'fixed',
    ownerActorId: 'x',
  }
  // The answer is an empty object, so caseId and version come from the request: 4 + 1 = 5.
  expect(await client.adminMutateReportCardReconcileCase(decision)).toMatchObject({ caseId: 'c', version: 5 })
  // The exact match shows that caseId, action and ownerActorId stay out of the body when
  // resolving.
  expect(sent[0]?.body).toEqual({ expectedVersion: 4, disposition: 'fixed' })
})

// The row count must be a whole number that isn't negative: '-1' and '1.5' both give 0. The
// truncated header is read regardless of case.
test.each([
  { rows: '12', truncated: 'TRUE', result: { rowCount: 12, truncated: true } },
  { rows: '-1', truncated: 'no', result: { rowCount: 0, truncated: false } },
  { rows: '1.5', result: { rowCount: 0, truncated: false, readAt: null } },
])('an export of $rows rows', async ({ rows, truncated = '', result }) => {
  const { client } = startConsole('a,b', { 'x-export-row-count': rows, 'x-export-truncated': truncated })
  expect(await client.adminExportReportCardLedger()).toMatchObject({ csv: 'a,b', ...result })
})

/**
 * Has to pass the SKU check unchanged, including the six decimals in the seconds of createdAt.
 */
const sku = {
  ...{ id: 's', productType: 'report_card_purchase', planId: null, providerProductId: null, rank: 100 },
  ...{ cycleMonths: 1, title: '生辰', priceAmount: '1990', currency: 'CNY', status: 'active' },
  ...{ effectiveFrom: '2026-01-01T00:00:00Z', effectiveTo: null, createdAt: '2026-01-01T00:00:00.123456Z' },
  ...{ monthlyCredits: '', reportAllowance: null, reportAllowanceConfigStatus: 'not_applicable' },
  ...{ reportCardType: 'bazi', reportCardQuantity: 1 },
}

test('a list of report-card SKUs leaves out other goods, and fails as a whole', async () => {
  const list = (...items: object[]) => startConsole({ items }).client.adminListReportCardSkus()
  // The second item has nothing but a productType, so other goods must be sorted out before the
  // records are checked.
  expect(await list(sku, { productType: 'subscription_plus' })).toEqual([sku])
  await expect(list(sku, { ...sku, rank: 1 })).rejects.toThrow(
    new TypeError('invalid admin report-card SKU response'),
  )
})

const priceResult = {
  ...{ skuId: 's', planId: null, sourcePlanCode: null, providerProductId: null, priceAmount: '1990' },
  ...{ monthlyCredits: '', rank: 100, cycleMonths: 1, credits: 500 },
}

// The notice has its price as a decimal text with exactly two places, unlike the '1990' of the
// result around it. Zero is refused even in the right form.
test.each([
  { amount: '19.90', isValid: true },
  { amount: '0.00', isValid: false },
  { amount: '19.9', isValid: false },
  { amount: '1990', isValid: false },
])('a provider that has to learn the price "$amount"', async ({ amount, isValid }) => {
  const notice = { code: 'WECHAT_XPAY_PROVIDER_PRICE_SYNC_REQUIRED', blocking: false, message: 'sync' }
  const answer = {
    ...priceResult,
    providerPriceSyncNotice: { ...notice, providerProductId: 'p', priceAmount: amount },
  }
  const result = startConsole(answer).client.adminSetCreditPackSkuPrice()
  if (isValid) await expect(result).resolves.toEqual(answer)
  else await expect(result).rejects.toThrow('invalid admin credit-pack SKU response')
})

const stripe = {
  ...{ provider: 'stripe', displayName: 'Stripe', status: 'active', apiEndpoint: 'https://pay.example' },
  ...{ webhookUrl: '/hook', supportedCurrencies: ['CNY', 'USD'], updatedAt: '2026-01-01T00:00:00Z' },
}

// Currencies may be none, but have to be in ascending order without repeats. Rows without isValid
// expect a rejection. For stripe the mere presence of offerId is an error, even as null.
test.each([
  { name: 'two currencies', provider: stripe, isValid: true },
  { name: 'no currency', provider: { ...stripe, supportedCurrencies: [] }, isValid: true },
  { name: 'currencies out of order', provider: { ...stripe, supportedCurrencies: ['USD', 'CNY'] } },
  { name: 'a currency twice', provider: { ...stripe, supportedCurrencies: ['CNY', 'CNY'] } },
  { name: 'an offer that is not its own', provider: { ...stripe, offerId: null } },
  { name: 'a missing offer', provider: { ...stripe, provider: 'wechat_xpay', catalogItemUrl: null } },
])('a payment provider with $name', async ({ provider, isValid }) => {
  const result = startConsole(provider).client.adminGetPaymentProvider({ provider: 'stripe' })
  if (isValid) await expect(result).resolves.toEqual(provider)
  else await expect(result).rejects.toThrow('invalid payment provider response')
})

test('requests that can’t be right are never sent', async () => {
  const { client, sent } = startConsole()
  // The check throws inside an async function, so the caller sees a rejected promise and `sent`
  // stays empty.
  await expect(client.adminCostCenterTrend({ parentCostCny: '1' })).rejects.toThrow(/provided together$/)
  await expect(client.adminUpdatePaymentProviderConfig({ provider: 'stripe', offerId: 'o' })).rejects.toThrow(
    'offerId is only configurable for wechat_xpay',
  )
  expect(sent).toEqual([])
})

// @vitest-environment node
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { ApiCallOptions, ApiCalls } from '@/api/apiCalls.ts'
import { type CommerceClient, createCommerceClient } from '@/api/commerce/createCommerceClient.ts'
import { type ApiClient, createApiClient } from '@/api/createApiClient.ts'
import { toMingshuReportData } from '@/reports/bazi/data/parseMingshuReport.ts'
import { drawSharedReport } from '@/reports/sharedLink/drawSharedReport.ts'
import { parseReportAccess, REPORT_TYPES } from '@/shared/reports/reportTypes.ts'
import { type SampleClient, startBackend } from './testing/backendClient.ts'

/**
 * All tests share this one account and backend, so whatever a test buys or switches stays in place
 * for the tests after it.
 */
const PHONE = '13900000020'
const context = { paymentContextGrantToken: 'grant' }
let backend: SampleClient
let api: ApiClient
let commerce: CommerceClient

// The account is reset and furnished before the sign-in, and both clients then use the token of
// that one sign-in.
beforeAll(async () => {
  backend = await startBackend()
  await backend.call('/test/reset', { body: { phone: PHONE, seed: 'furnished' } })
  const calls = clientCalls((await backend.signIn(PHONE)).accessToken)
  api = createApiClient(calls)
  commerce = createCommerceClient(calls)
})
afterAll(() => backend.close())

/** The client's own readers on top of plain requests. */
function clientCalls(token: string): ApiCalls {
  const send = async <T>(method: string, path: string, body?: unknown, options: ApiCallOptions = {}) => {
    // Undefined options are dropped here, because String(undefined) would send the word
    // "undefined" as a value. With { page: 1, pageSize: undefined } the path ends in ?page=1, and
    // with nothing left it gets no question mark.
    const given = Object.entries(options.query ?? {}).filter(([, value]) => value !== undefined)
    const query = new URLSearchParams(given.map(([name, value]) => [name, String(value)]))
    const answer = await backend.call(`/api${path}${given.length > 0 ? `?${query}` : ''}`, {
      method,
      token,
      body,
      headers: options.headers,
    })
    // A status of 300 or more fails the test right here, with the method and path as its message,
    // so the readers above only ever get the body of a successful answer.
    expect(answer, `${method} ${path}`).toMatchObject({ status: expect.toSatisfy(status => status < 300) })
    return answer.body as T
  }
  return {
    get: (path, options) => send('GET', path, undefined, options),
    post: (path, body, options) => send('POST', path, body, options),
    put: (path, body, options) => send('PUT', path, body, options),
    patch: (path, body, options) => send('PATCH', path, body, options),
    remove: (path, options) => send('DELETE', path, undefined, options),
    // Sent like any other post, so the token goes along here too.
    publicPost: (path, body, options) => send('POST', path, body, options),
  }
}

test('the home page can read every block', async () => {
  // The four blocks are requested at once, so they must not depend on the order in which they are
  // read.
  const [keywords, recall, growth, cast] = await Promise.all([
    api.getHomeDailyKeywords(),
    api.getHomeTopicRecall(),
    api.getHomeDailyGrowth(),
    api.getHomeCast(),
  ])
  expect(keywords.dressing).not.toBeNull()
  expect(recall.topic).not.toBeNull()
  expect(growth.items).toHaveLength(9)
  expect(cast).toMatchObject({ dayPillar: { day: { gan: '丙', zhi: '子' } }, chart: {}, nameScroll: {} })
})

test('offers, cards and gifts pass the strict readers', async () => {
  expect(await commerce.listReportCardOffers(context)).toHaveLength(7)
  expect(await commerce.listCreditPackSafeCatalog()).toHaveLength(4)
  expect((await commerce.listReportCardOfferCatalog(context)).subscriptionTiers).toHaveLength(3)
  expect(await commerce.getMyReportCardBalance()).toMatchObject({ kind: 'ready' })
  expect(await commerce.getMyReportCardInventory()).toMatchObject({ kind: 'ready' })
  expect((await commerce.getMyReportCardUsages({ limit: 5 })).items).toHaveLength(5)
  const { items: gifts } = await commerce.getMyReportCardGifts()
  // A set counts each status once: seven different ones must be among the gifts, however many
  // gifts share a status.
  expect(new Set(gifts.map(gift => gift.status)).size).toBe(7)
  // Nothing is compared here; the call passes if the request succeeds and the reader doesn't
  // throw.
  await commerce.getReportCardGiftDetail('gift-pending_claim')
})

test('a report card that is bought for a locked report opens it', async () => {
  const { items } = await api.getMyReports({ page: 1, pageSize: 30 })
  // The locked report is looked for among the first 30. Its artifact id becomes the business
  // reference, which ties the purchase to this one report.
  const locked = items.find(one => one.locked && one.skillName === 'skill.hepan')
  const intent = {
    intentType: 'report_card_purchase' as const,
    orgSkuId: 'card-hepan-1',
    businessReference: locked?.artifactId,
  }
  const preview = await commerce.previewReportCardPurchase({ intent }, context)
  if (preview.availability !== 'available') throw new Error('The card is not for sale')
  // The fingerprint stands for the offer just previewed. The checkout hands it back, and its
  // presentation must equal the previewed one, since no price changed in between.
  const { previewFingerprint, presentation } = preview.offer
  const order = { intent, previewFingerprint, idempotencyKey: 'key-1' }
  const checkout = await commerce.checkoutReportCardPurchase(order, context)
  expect(checkout.presentation).toEqual(presentation)
  // The same order with the same idempotency key must be recognised as a repeat and not become a
  // second purchase.
  expect((await commerce.checkoutReportCardPurchase(order, context)).outcome).toBe('reused')

  const seen = []
  // The payment is expected to move on with the number of reads: still pending at the first two,
  // succeeded at the third. Another status read before this loop would shift the list.
  for (let look = 0; look < 3; look++) {
    const read = await commerce.getReportCardPurchaseStatus(checkout.paymentTransactionId)
    // A read that isn't ready puts false into the list, so the comparison below fails instead of
    // skipping it.
    seen.push(read.kind === 'ready' && `${read.status.paymentStatus}, ${read.status.reportAccessStatus}`)
  }
  expect(seen).toEqual(['pending, locked', 'pending, locked', 'succeeded, unlocked'])
  const { artifactId, locked: isLocked, source } = await api.getSkillArtifact(locked?.artifactId ?? '')
  expect(isLocked).toBe(false)
  const { spaceId = '', conversationId = '' } = source ?? {}
  const history = await api.getConversationMessages(spaceId, conversationId, { limit: 500 })
  // The history holds a tool's result as a JSON string, so the card is found by the artifact id
  // within that text. The unlocking must have reached this stored copy too, not just the artifact;
  // the expected piece has no space after the colon, as JSON.stringify writes it.
  const card = history.data
    .flatMap(({ content }) => content)
    .find(block => block.type === 'tool_result' && block.content.includes(artifactId))
  expect(card).toMatchObject({ content: expect.stringContaining('"locked":false') })
})

test('a price that changes at the checkout is the price from then on', async () => {
  const intent = { intentType: 'credit_pack_purchase' as const, orgSkuId: 'credits-50000' }
  const ask = async () => {
    const { options } = await commerce.paymentOfferPreview({ requestType: 'single_intent', intent }, context)
    if (!options[0]?.available) throw new Error('The pack is not for sale')
    return options[0]
  }
  // The fingerprint doubles as the idempotency key, so a purchase from a changed offer counts as a
  // new order.
  const buy = async ({ previewFingerprint }: { previewFingerprint: string }) =>
    commerce.paymentOfferCheckout({ intent, previewFingerprint, idempotencyKey: previewFingerprint }, context)

  const before = await ask()
  // Switched on between the preview and the checkout, so the purchase is made with a fingerprint
  // from before the change.
  await backend.call('/test/switch', { body: { phone: PHONE, name: 'priceDrift' } })
  const { presentation } = await buy(before)
  expect(presentation).not.toEqual(before.presentation)
  const after = await ask()
  // The price may move only once: the next preview and the checkout made from it must both show
  // what the first checkout answered.
  expect([after.presentation, (await buy(after)).presentation]).toEqual([presentation, presentation])
})

test('every report of the list opens, or says that it is locked', async () => {
  const { items } = await api.getMyReports()
  expect(items.length).toBeGreaterThan(20)
  for (const item of items) {
    const artifact = await api.getSkillArtifact(item.artifactId)
    // The list and the artifact must agree on the lock for each report, including the one that the
    // purchase test has opened by now.
    expect(parseReportAccess(artifact)?.status).toBe(item.locked ? 'locked' : 'unlocked')
  }
})

test('a birth-chart report has what its views show', async () => {
  const { items } = await api.getMyReports()
  // Takes an unlocked report, as the views need the full chart and prose.
  const open = items.find(one => !one.locked && one.skillName === 'skill.bazi')
  const { richChart, report } = toMingshuReportData(await api.getSkillArtifact(open?.artifactId ?? ''))
  expect(richChart.daYun).toHaveLength(8)
  expect(report.topics?.career?.yiye).not.toEqual([])
  expect(report.prose.jielun).not.toEqual([])
})

// Runs as one test per report type, and each type needs a shared link of its own, named share- and
// the type.
test.each(REPORT_TYPES)('a shared report of %s can be drawn', async type => {
  expect(await drawSharedReport(await api.getSharedReportFull(`share-${type}`))).toBeTruthy()
})

test('a visitor reads neither names nor births', async () => {
  const { shareLabel, chart } = await api.getSharedReportPreview('share-hepan')
  // Both names in the label are masked: the family name stays, and the characters after it become
  // asterisks.
  expect(shareLabel).toBe('林** · 周*的合盘报告')
  expect(chart).toEqual({})
  const { items } = await api.getMyReports({ page: 1, pageSize: 30 })
  const latest = items.find(one => !one.locked && one.skillName === 'skill.liuyao')
  // A report can also be shared by its artifact id, not only by its type as above.
  const hexagram = await api.getSharedReportPreview(`share-${latest?.artifactId}`)
  expect(hexagram.chart).toMatchObject({ question: '和周*合伙开店，合适吗？' })
  // Searches the whole preview as text, so a full name left in any field fails the test, not just
  // one in the question.
  expect(JSON.stringify(hexagram)).not.toContain('周砚')
})

test('a shared hexagram without its reading is left to the plain texts', async () => {
  const shared = await api.getSharedReportFull('share-liuyao')
  // The body is spread last and replaces the shared one completely, leaving a single field.
  // Drawing must then return something falsy and not throw, which tells the caller to show the
  // plain texts.
  expect(await drawSharedReport({ ...shared, body: { heGuan: '可行' } })).toBeFalsy()
})

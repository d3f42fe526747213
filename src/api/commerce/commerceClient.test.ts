/*
 * Checks which HTTP requests the commerce client sends and which it refuses to send. startClient
 * builds the client over a fake http that records each request and gives a fixed answer, so
 * nothing touches a network. The first table compares the recorded request with a short
 * description of it, the second expects a rejection with nothing recorded, and the last test looks
 * at what comes back from an answer. Each test starts its own client, so no recorded request
 * carries over to another.
 */
import { expect, test } from 'vitest'
import type { ApiConfig } from '@/platform/http/apiConfig.ts'
import type { HttpRequest } from '@/platform/http/httpClient.ts'
import { createApiCalls } from '../apiCalls.ts'
import { type CommerceClient, createCommerceClient } from './createCommerceClient.ts'

/**
 * Resolves every request with status 200 and the given answer as its data. The session refresh is
 * a plain pass-through, so a call leads straight to http.request. The returned sent array is the
 * one the fake keeps pushing to, so it can be read after the call.
 */
function startClient(answer: unknown = undefined) {
  const sent: HttpRequest[] = []
  const config: ApiConfig = {
    baseUrl: '/api',
    paymentClientSurface: 'native_shell',
    defaultHeaders: { Authorization: 'Bearer t1' },
  }
  const http = {
    request: async (request: HttpRequest) => {
      sent.push(request)
      return { status: 200, headers: {}, data: answer }
    },
  }
  const calls = createApiCalls({ http, config, withSessionRefresh: (r, send) => send(r) }, { quiet: false })
  return { client: createCommerceClient(calls), sent }
}

/**
 * 32 characters of lower-case hex. The same id in upper case counts as malformed, which a case
 * below relies on.
 */
const flowId = 'a1'.repeat(16)
const context = { paymentContextGrantToken: 'grant', paymentFlowId: flowId }
const contextHeaders = { 'X-Tavik-Payment-Context': 'grant', 'X-Tavik-Payment-Flow-Id': flowId }
const intent = { intentType: 'report_card_purchase', orgSkuId: 'card-1' } as const
const purchase = { intent, previewFingerprint: 'fp', idempotencyKey: 'key' }

/**
 * One call and the request it must lead to. Fields left out are expectations too: without headers
 * just the Authorization header may be sent, and without body there must be none. A missing query
 * is the exception and goes unchecked.
 */
interface Case {
  name: string
  call: (client: CommerceClient) => Promise<unknown>
  sends: string
  /** Without the user's token. */
  isPublic?: true
  headers?: Record<string, string>
  query?: object
  body?: unknown
}

test.each<Case>([
  {
    name: 'a price in a catalog has no intent',
    call: client => client.paymentOfferPreview({ requestType: 'subscription_catalog' }, context),
    sends: 'POST /v1/me/billing/offer-preview',
    headers: contextHeaders,
    body: { requestType: 'subscription_catalog' },
  },
  {
    name: 'a checkout has its key and even empty terms',
    // The empty termsVersion has to reach the server, whereas an empty gift message or cursor is
    // dropped. The key travels as a header and must not appear in the body.
    call: client => client.paymentOfferCheckout({ ...purchase, termsVersion: '' }, context),
    sends: 'POST /v1/me/billing/offer-checkout',
    headers: { 'Idempotency-Key': 'key', ...contextHeaders },
    body: { intent, previewFingerprint: 'fp', termsVersion: '' },
  },
  {
    name: 'a handed-off checkout has no key',
    // The purchase does hold an idempotencyKey, yet neither header nor body may carry it here. The
    // slash in h/1 must become %2F, or the id would split into two path segments.
    call: client => client.paymentHandoffCheckout('h/1', purchase, context),
    sends: 'POST /v1/me/billing/payment-handoffs/h%2F1/checkout',
    headers: contextHeaders,
    body: { intent, previewFingerprint: 'fp' },
  },
  {
    name: 'a malformed flow id is left out',
    // A bad flow id does not make the call fail: the request goes out without any payment header.
    call: client => client.getPaymentTransactionStatus('tx', { paymentFlowId: flowId.toUpperCase() }),
    sends: 'GET /v1/me/billing/payment-transactions/tx',
  },
  {
    name: 'cards without a payment context',
    call: client => client.listReportCardOffers(),
    sends: 'GET /v1/me/org-sku',
  },
  {
    name: 'a hand-off with a long key',
    // 128 characters is the longest key accepted; the table of refusals tries 129.
    call: client => client.createPaymentHandoff(intent, { idempotencyKey: 'k'.repeat(128) }),
    sends: 'POST /v1/me/billing/payment-handoffs',
    headers: { 'Idempotency-Key': 'k'.repeat(128) },
    body: { intent },
  },
  {
    name: 'the first usages',
    // An empty cursor means the first page, so no cursor is sent. toEqual takes a key holding
    // undefined as absent, so either form passes.
    call: client => client.getMyReportCardUsages({ cursor: '' }),
    sends: 'GET /v1/me/report-cards/usages',
    query: {},
  },
  {
    name: 'a gift without a word',
    call: client => client.createReportCardGift({ items: [], message: '' }),
    sends: 'POST /v1/me/report-card-gifts',
    body: { items: [] },
  },
  {
    name: 'a gift looked at by nobody in particular',
    // The lookup must work for someone who is not signed in, so even the default Authorization
    // header has to be gone.
    call: client => client.lookupReportCardGift('t'),
    sends: 'POST /v1/report-card-gifts/lookup',
    isPublic: true,
    body: { token: 't' },
  },
  {
    name: 'a smaller plan',
    call: client => client.scheduleSubscriptionDowngrade({ newPlanId: 'p' }),
    sends: 'POST /v1/me/billing/subscription/downgrade',
    body: { newPlanId: 'p' },
  },
])('$name', async ({ call, sends, isPublic, headers, query, body }) => {
  const { client, sent } = startClient()
  // The answer is undefined here, which strict parsers reject. That rejection is swallowed because
  // the request was recorded before the answer was parsed, and the request is what counts.
  await call(client).catch(() => {})
  const [request] = sent
  // Replaces the first space, so 'GET /v1/me/org-sku' becomes 'GET /api/v1/me/org-sku', with the
  // base URL in place.
  expect(`${request?.method} ${request?.url}`).toBe(sends.replace(' ', ' /api'))
  expect(request?.headers).toEqual(isPublic ? {} : { Authorization: 'Bearer t1', ...headers })
  // The JSON round trip drops keys that hold undefined, as happens on the wire. A request without
  // a body stays undefined and matches a case that names none.
  expect(request?.body && JSON.parse(JSON.stringify(request.body))).toEqual(body)
  if (query) expect(request?.query).toEqual(query)
})

// Calls whose arguments are checked before any request is made.
test.each<{ name: string; call: Case['call']; message: string }>([
  {
    name: 'a hand-off without a key',
    call: client => client.createPaymentHandoff(intent, { idempotencyKey: '' }),
    message: 'createPaymentHandoff requires the originating payment-attempt Idempotency-Key',
  },
  {
    name: 'a hand-off with too long a key',
    call: client => client.createPaymentHandoff(intent, { idempotencyKey: 'k'.repeat(129) }),
    message: 'createPaymentHandoff requires the originating payment-attempt Idempotency-Key',
  },
  {
    name: 'a blank plan',
    // A single space counts as empty, so a check on length alone would not be enough.
    call: client => client.scheduleSubscriptionDowngrade({ newPlanId: ' ' }),
    message: 'subscription plan change requires a non-empty newPlanId',
  },
  {
    name: 'a plan for too long an offer',
    // The plan is fine here; the 65-character targetOrgSkuId causes the refusal, under the same
    // message as a blank plan.
    call: client => client.scheduleSubscriptionDowngrade({ newPlanId: 'p', targetOrgSkuId: 's'.repeat(65) }),
    message: 'subscription plan change requires a non-empty newPlanId',
  },
])('$name is refused before anything is sent', async ({ call, message }) => {
  const { client, sent } = startClient()
  // The refusal must come as a rejected promise. A synchronous throw would escape from
  // call(client) and fail the test.
  await expect(call(client)).rejects.toThrow(message)
  expect(sent).toEqual([])
})

// The caller gets the inner subscription, not the object around it.
test('a changed plan is the answer’s subscription, which must be there', async () => {
  const change = { newPlanId: 'p' }
  const subscription = { id: 's1' }
  await expect(startClient({ subscription }).client.scheduleSubscriptionDowngrade(change)).resolves.toEqual(
    subscription,
  )
  // An array is an object to typeof, so this case makes sure that a list is not taken for a
  // subscription.
  await expect(
    startClient({ subscription: [] }).client.scheduleSubscriptionDowngrade(change),
  ).rejects.toThrow('invalid subscription plan-change response')
})

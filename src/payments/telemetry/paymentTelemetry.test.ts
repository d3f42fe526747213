/*
 * Checks payment telemetry from the single helpers up to the request. The first tests feed steps,
 * codes and errors to the builder and compare what is kept, cut or dropped. The later ones replace
 * the global `fetch` and silence `console.warn`, so that sent and discarded events can be counted.
 */
import { expect, test, vi } from 'vitest'
import { shellEnvironment } from '@/platform/wechat/shellEnvironment.ts'
import { TX } from '@/shared/payments/testing/samplePayment.ts'
import { buildPaymentEvent, extractTelemetryError, telemetryReasonCode } from './buildPaymentEvent.ts'
import {
  createPaymentEventReporter,
  newPaymentFlowId,
  paymentClientPlatform,
  paymentEventUrl,
} from './sendPaymentEvent.ts'

/**
 * Sixteen times "a1" gives the 32 lowercase hex characters that the builder demands.
 */
const paymentFlowId = 'a1'.repeat(16)
const step = {
  paymentFlowId,
  stage: 'preview',
  outcome: 'failed',
  sourceNode: 'page',
  platform: 'h5',
} as const

test('an event holds what names the payment, and leaves the rest out', () => {
  const now = () => Date.parse('2026-03-01T10:00:00Z')
  expect(buildPaymentEvent({ ...step, now })).toEqual({
    ...step,
    appVersion: '0.0.0',
    route: '/',
    timestamp: '2026-03-01T10:00:00.000Z',
  })
  // Each odd value meets its own rule: the route loses its query, the id with a blank is dropped,
  // and the numbers are pulled to the nearest limit.
  const full = buildPaymentEvent({
    ...step,
    route: '/pages/recharge/index?t=secret',
    paymentTransactionId: 'no id!',
    pollCount: 250,
    durationMs: -1,
  })
  expect(full).toMatchObject({ route: '/pages/recharge/index', pollCount: 100, durationMs: 0 })
  expect(full).not.toHaveProperty('paymentTransactionId')
})

test.each([
  [' PAY-1 ', 'PAY-1'],
  ['no offer!', 'INVALID'],
  ['  ', 'INVALID'],
  ['a'.repeat(100), 'a'.repeat(96)],
  ['', undefined],
])('the code "%s" is told as %s', (code, told) => {
  expect(telemetryReasonCode(code)).toBe(told)
})

// Rows name only the keys they expect, and the check fills in undefined for the others. A bare
// string such as "offline" is no object with fields, so it yields neither code nor message.
test.each([
  [{ errno: 500 }, { errorCode: '500' }],
  [{ body: { code: 'GONE', message: '没有了' } }, { errorCode: 'GONE', errorMessage: '没有了' }],
  [new Error('sent Authorization: Bearer x'), { errorMessage: 'sent [redacted]' }],
  [new Error('the paySignature is wrong'), { errorMessage: 'the paySignature is wrong' }],
  ['offline', {}],
])('%o is told without its secrets', (error, told) => {
  expect(extractTelemetryError(error)).toEqual({ errorCode: undefined, errorMessage: undefined, ...told })
})

test('the steps of a payment reach the server, and a broken one only the log', () => {
  const fetchMock = vi.fn(async (_url: string, _request: RequestInit) => new Response())
  vi.stubGlobal('fetch', fetchMock)
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  // The expected "native-android" needs a test environment that has a shell and is not iOS.
  const platform = paymentClientPlatform(shellEnvironment())
  const report = createPaymentEventReporter({ paymentFlowId, platform, intentType: 'recharge' })
  report({ stage: 'status_poll', outcome: 'pending', paymentTransactionId: TX, pollCount: 10 })
  // No waiting is needed: the reporter calls `fetch` before it returns.
  const [url, request] = fetchMock.mock.calls[0] ?? []
  expect(url).toMatch(/\/api\/v1\/public\/telemetry\/payment-event$/)
  expect(JSON.parse(String(request?.body))).toMatchObject({
    sourceNode: 'client_core',
    platform: 'native-android',
    intentType: 'recharge',
    paymentTransactionId: TX,
    pollCount: 10,
  })

  // "A1" is no valid flow id, so building the event throws. The number of requests stays at one
  // and a single warning is logged.
  createPaymentEventReporter({ paymentFlowId: 'A1', platform })({ stage: 'checkout', outcome: 'started' })
  expect([fetchMock, warn].map(call => call.mock.calls.length)).toEqual([1, 1])
  vi.unstubAllGlobals()
})

test('a flow has an id of its own, an empty base the usual address', () => {
  expect(newPaymentFlowId()).toMatch(/^[0-9a-f]{32}$/)
  expect(newPaymentFlowId()).not.toBe(newPaymentFlowId())
  expect(paymentEventUrl('')).toBe('/api/v1/public/telemetry/payment-event')
})

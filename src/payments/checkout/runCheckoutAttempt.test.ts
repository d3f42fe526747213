/*
 * Drives `runCheckoutAttempt` from checkout to result with a fake server, launcher and clock.
 * `startRun` starts the run at once and returns its promise with the fakes; a test then moves time
 * with `passTime` and compares the result and the events in `story`. By default the launcher can't
 * tell how the payment ended, so the server's status decides. Tests replace single options to
 * reach a cancel, a timeout, a changed price or another way to launch.
 */
import { afterEach, describe, expect, test, vi } from 'vitest'
import type { ClientLaunch } from '@/api/commerce/parseClientLaunch.ts'
import type { OfferCheckout } from '@/api/commerce/parseOfferCheckout.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import type { PaymentTransactionStatus } from '@/shared/payments/paymentStatus.ts'
import { OTHER_TX, presentation, TX } from '@/shared/payments/testing/samplePayment.ts'
import { moveApp, passTime } from '../testing/passTime.ts'
import type { PaymentEvent } from './paymentEvents.ts'
import { type CheckoutAttemptOptions, runCheckoutAttempt } from './runCheckoutAttempt.ts'

const appPay = { appid: 'a', partnerid: 'p', prepayid: 'x', noncestr: 'n', timestamp: '1', sign: 's' }
const wechat: ClientLaunch = { launchType: 'wechat_app', paymentTransactionId: TX, appPay }
/**
 * The default answer of the launcher: it names the right payment but leaves its end open, so the
 * run goes on to ask the server.
 */
const seen = {
  paymentTransactionId: TX,
  launchType: 'wechat_app',
  outcome: 'outcome_unknown',
} as const
const pending: PaymentTransactionStatus = { status: 'pending' }
const paid: PaymentTransactionStatus = { status: 'succeeded' }

/** Answers of the server about the payment come in turn; the last one repeats. */
function startRun(
  answers: (PaymentTransactionStatus | Error)[],
  { checkout, ...change }: Partial<CheckoutAttemptOptions> & { checkout?: Partial<OfferCheckout> } = {},
) {
  const clock = fakeClock()
  const told: PaymentEvent[] = []
  const getStatus = vi.fn(async () => {
    const answer = answers.length > 1 ? answers.shift() : answers[0]
    if (answer instanceof Error) throw answer
    // An empty list of answers falls back to `pending`.
    return answer ?? pending
  })
  const launchClient = vi.fn<NonNullable<CheckoutAttemptOptions['launchClient']>>(async () => seen)
  const store = vi.fn()
  // `change` is spread after the defaults, so an explicit undefined removes one, which is how
  // `startBridge` drops `launchClient`. `checkout` is taken out first because it alters the
  // server's answer, not the options.
  const run = runCheckoutAttempt(
    {
      offerCheckout: async () => ({
        outcome: 'created',
        paymentTransactionId: TX,
        status: 'pending',
        amount: { currency: 'CNY', amountMinor: '1990' },
        presentation,
        clientLaunch: wechat,
        ...checkout,
      }),
      getStatus,
      launchClient,
      beforeRedirect: store,
      expectedPresentation: presentation,
      providerLaunchTimeoutMs: 15_000,
      statusPollMaxAttempts: 10,
      clock,
      paymentFlowId: 'flow',
      // Throws after recording, so a run that lets a listener's error through would fail its test.
      onPaymentEvent(event) {
        told.push(event)
        throw new Error('telemetry never breaks a payment')
      },
      ...change,
    },
    {
      intent: { intentType: 'tip', targetId: 't', targetOrgSkuId: 's' },
      previewFingerprint: 'fp',
      idempotencyKey: 'k',
    },
  )
  // A run may reject while a test is still passing time. This keeps that from being reported as
  // unhandled; `run` itself still rejects for the later `expect`.
  run.catch(() => {})
  const story = () =>
    told.map(({ stage, outcome, pollCount = '' }) => `${stage} ${outcome} ${pollCount}`.trim())
  return { run, clock, getStatus, launchClient, store, told, story }
}

// Visibility outlives a test, and launch time counts only in front, so a test that stops while
// hidden would stall the timeout of the next.
afterEach(() => moveApp('visible'))

test('a payment counts once the server says so, whatever WeChat says', async () => {
  const { run, clock, getStatus, told, story } = startRun([pending, { status: 'closed' }, paid])
  // Three answers have two pauses of 1000 ms between them.
  await passTime(clock, 2000)
  await expect(run).resolves.toEqual({ status: 'success', paymentTransactionId: TX })
  expect(getStatus).toHaveBeenCalledTimes(3)
  expect(story()).toEqual([
    'checkout started',
    'checkout succeeded',
    'provider_launch started',
    'provider_launch pending',
    'status_poll started',
    'status_poll succeeded 3',
    'terminal succeeded',
  ])
  expect(told.every(event => event.paymentFlowId === 'flow')).toBe(true)
})

test('a cancel in WeChat ends it without a question', async () => {
  const { run, getStatus, story } = startRun([paid], {
    launchClient: async () => ({ ...seen, outcome: 'explicit_cancel' }),
  })
  await expect(run).resolves.toEqual({ status: 'cancel', paymentTransactionId: TX })
  expect(getStatus).not.toHaveBeenCalled()
  // The slice skips both checkout events and `provider_launch started`. That nothing else follows
  // shows that no poll began.
  expect(story().slice(3)).toEqual(['provider_launch cancelled', 'terminal cancelled'])
})

test('the answer is stored before WeChat opens, and a changed price is neither stored nor launched', async () => {
  const usual = startRun([paid])
  await usual.run
  // Vitest numbers calls across mocks, so the two orders can be compared. If the launch was not
  // called, the fallback 0 makes the check fail instead of passing by accident.
  expect(usual.store.mock.invocationCallOrder[0]).toBeLessThan(
    usual.launchClient.mock.invocationCallOrder[0] ?? 0,
  )

  // Only the amount text differs from `expectedPresentation`, and that is enough to stop the run.
  const dearer = startRun([paid], { checkout: { presentation: { ...presentation, amountText: '29.90' } } })
  await expect(dearer.run).rejects.toMatchObject({ code: 'PRESENTATION_DRIFT' })
  expect(dearer.store).not.toHaveBeenCalled()
  expect(dearer.launchClient).not.toHaveBeenCalled()
  expect(dearer.told.at(-1)).toMatchObject({ stage: 'terminal', reasonCode: 'PRESENTATION_DRIFT' })
})

test('a silent WeChat is waited for 15 s of the app in front, then the server is asked', async () => {
  // This launch doesn't settle, so the run can go on only through the time limit.
  const { run, clock, getStatus, told } = startRun([paid], { launchClient: () => new Promise(() => {}) })
  await passTime(clock, 5000)
  moveApp('hidden')
  await passTime(clock, 180_000)
  moveApp('visible')
  // 5000 ms before hiding and 9999 ms now make 14,999 of the 15,000 in front. The 180,000 ms in
  // the background don't count, so the next millisecond is the one that ends the wait.
  await passTime(clock, 9999)
  expect(getStatus).not.toHaveBeenCalled()
  await passTime(clock, 1)
  await expect(run).resolves.toMatchObject({ status: 'success' })
  expect(told.find(event => event.reasonCode)).toMatchObject({
    stage: 'provider_launch',
    outcome: 'pending',
    reasonCode: 'provider_bridge_timeout',
  })
})

test.each([
  { tries: 10, requests: 10 },
  { tries: 2.7, requests: 2 },
  { tries: 0, requests: 1 },
])('an open payment is asked about $requests times for $tries tries', async ({ tries, requests }) => {
  const { run, clock, getStatus, story } = startRun([pending], { statusPollMaxAttempts: tries })
  // Passes just the pauses between requests: 9000 ms for 10, 1000 ms for 2 and none for 1.
  await passTime(clock, (requests - 1) * 1000)
  await expect(run).resolves.toMatchObject({ status: 'pending' })
  expect(getStatus).toHaveBeenCalledTimes(requests)
  expect(story().slice(-2)).toEqual([`status_poll pending ${requests}`, 'terminal pending'])
})

test('a status that can’t be read is no result', async () => {
  const offline = new Error('offline')
  const { run, clock, story } = startRun([pending, offline])
  // The first answer is pending, so one pause has to pass before the second request fails.
  await passTime(clock, 1000)
  await expect(run).rejects.toBe(offline)
  expect(story().slice(-2)).toEqual(['status_poll failed 2', 'terminal failed'])
})

test('where nothing is to launch one look is enough, also at a checkout that was made before', async () => {
  // With `clientLaunch` undefined the status is read once and no `provider_launch` or
  // `status_poll` events are sent, so the story goes from checkout straight to the end.
  const { run, getStatus, story } = startRun([{ status: 'failed', attemptDisposition: 'release' }], {
    checkout: { outcome: 'reused', clientLaunch: undefined },
  })
  await expect(run).resolves.toMatchObject({ status: 'fail' })
  expect(getStatus).toHaveBeenCalledOnce()
  expect(story()).toEqual(['checkout started', 'checkout reused', 'terminal failed'])
})

test('goods that have to arrive have the last word', async () => {
  // The two sources disagree on purpose: the status would say paid, the confirmation says fail.
  // The result shows which one counts, and the status is not even read.
  const confirmPayment = vi.fn(async () => 'fail' as const)
  const { run, getStatus } = startRun([paid], { confirmPayment })
  await expect(run).resolves.toMatchObject({ status: 'fail' })
  expect(confirmPayment).toHaveBeenCalledExactlyOnceWith(TX)
  expect(getStatus).not.toHaveBeenCalled()
})

test('a launch of another payment is refused', async () => {
  // The launcher answers for a payment other than the one the checkout issued. That counts as a
  // failed launch, although its outcome is merely unknown.
  const { run, story } = startRun([paid], {
    launchClient: async () => ({ ...seen, paymentTransactionId: OTHER_TX }),
  })
  await expect(run).rejects.toThrow('does not match server-issued launch')
  expect(story().slice(-2)).toEqual(['provider_launch failed', 'terminal failed'])
})

describe('other builds of the app', () => {
  const signed = { signData: 'd', paySig: 'p', signature: 's' }
  // Without `launchClient` the run has to launch through the given `bridge`.
  const startBridge = (clientLaunch: ClientLaunch, bridge: CheckoutAttemptOptions['bridge']) =>
    startRun([paid], { launchClient: undefined, checkout: { clientLaunch }, bridge })

  test('leave for a payment page, and learn the end later', async () => {
    const redirect = vi.fn(async () => {})
    const launch: ClientLaunch = { launchType: 'wechat_h5', paymentTransactionId: TX, h5Url: 'u' }
    const { run, story } = startBridge(launch, { redirect })
    await expect(run).resolves.toMatchObject({ status: 'redirect' })
    expect(redirect).toHaveBeenCalledExactlyOnceWith('u')
    // The run ends with the redirect: no `status_poll` event follows, though the server would have
    // answered paid.
    expect(story().slice(3)).toEqual(['provider_launch succeeded', 'terminal redirected'])
  })

  // "fail" still ends in success because the server says paid, while "cancel" is taken at its
  // word. Telemetry keeps what the provider said in either case.
  test.each([
    { answer: 'success', status: 'success', launched: 'succeeded' },
    { answer: 'fail', status: 'success', launched: 'failed' },
    { answer: 'cancel', status: 'cancel', launched: 'cancelled' },
  ] as const)('take "$answer" for $status', async ({ answer, status, launched }) => {
    const { run, story } = startBridge(wechat, { redirect: async () => {}, appPay: async () => answer })
    await expect(run).resolves.toMatchObject({ status })
    expect(story()).toContain(`provider_launch ${launched}`)
  })

  // The bridge can do no more than redirect, so these launch types find nothing to carry them out.
  test.each<[string, ClientLaunch]>([
    ['does not support JSAPI launch', { launchType: 'wechat_jsapi', paymentTransactionId: TX, jsapi: {} }],
    ['app payment bridge is unavailable', wechat],
    [
      'virtual payment bridge is unavailable',
      { launchType: 'wechat_xpay_virtual', paymentTransactionId: TX, mode: 'short_series_goods', ...signed },
    ],
  ])('say "%s" and launch nothing', async (message, launch) => {
    const { run, story } = startBridge(launch, { redirect: async () => {} })
    await expect(run).rejects.toThrow(message)
    // A launch that can't begin is told like one that failed midway, with the launch event before
    // the terminal one.
    expect(story().slice(-2)).toEqual(['provider_launch failed', 'terminal failed'])
  })
})

/*
 * Checks the status poll, the redirect launch, the telemetry of provider answers and the launch
 * timeout, with fakes for server, provider and pauses. `startPayment` builds the options and
 * collects events in `told`, which `story` flattens into short lines that tests compare in order.
 * Its listener throws after recording, so the tests that send events through it also show that
 * such an error stays out of the payment.
 */
import { expect, test, vi } from 'vitest'
import type { ClientLaunch } from '@/api/commerce/parseClientLaunch.ts'
import type { PaymentTransactionStatus } from '@/shared/payments/paymentStatus.ts'
import { launchByRedirect } from './launchByRedirect.ts'
import { emitBridgeLaunchOutcome, type PaymentEvent } from './paymentEvents.ts'
import { finishByStatusPoll } from './pollPaymentStatus.ts'
import { raceLaunchTimeout } from './raceLaunchTimeout.ts'

/** Answers in turn; the last one repeats. */
function startPayment(...answers: (Partial<PaymentTransactionStatus> | Error)[]) {
  const told: PaymentEvent[] = []
  const getStatus = vi.fn(async () => {
    // With no answers given this yields undefined, which suits the tests that don't ask for a
    // status.
    const answer = answers.length > 1 ? answers.shift() : answers[0]
    if (answer instanceof Error) throw answer
    return answer as PaymentTransactionStatus
  })
  const wait = vi.fn(async () => {})
  const options = {
    getStatus,
    wait,
    paymentFlowId: 'flow',
    onPaymentEvent(event: PaymentEvent) {
      // Recorded before the throw, or there would be nothing to compare.
      told.push(event)
      throw new Error('telemetry never breaks a payment')
    },
  }
  const story = () =>
    told.map(({ stage, outcome, pollCount = '' }) => `${stage} ${outcome} ${pollCount}`.trim())
  return { options, getStatus, wait, told, story }
}

const pending = { status: 'pending' } as const

test('the server is asked until the payment has ended', async () => {
  // `closed` does not end the poll here: pending, closed and succeeded take three requests, hence
  // `status_poll succeeded 3`.
  const { options, wait, told, story } = startPayment(pending, { status: 'closed' }, { status: 'succeeded' })
  await expect(finishByStatusPoll(options, 'tx')).resolves.toEqual({
    status: 'success',
    paymentTransactionId: 'tx',
  })
  expect(story()).toEqual(['status_poll started', 'status_poll succeeded 3', 'terminal succeeded'])
  expect(told.every(event => event.paymentFlowId === 'flow' && event.paymentTransactionId === 'tx')).toBe(
    true,
  )
  // Three requests have two pauses of the default 1000 ms; none follows the final answer.
  expect(wait.mock.calls).toEqual([[1000], [1000]])
})

// A fraction is cut off, so 2.7 gives 2, and zero is raised to 1 because the server is asked at
// least once.
test.each([
  { tries: 10, requests: 10 },
  { tries: 2.7, requests: 2 },
  { tries: 0, requests: 1 },
])('$tries tries are $requests requests, with a pause between them', async ({ tries, requests }) => {
  const { options, getStatus, wait, story } = startPayment(pending)
  const result = await finishByStatusPoll({ ...options, statusPollMaxAttempts: tries }, 'tx')
  expect(result.status).toBe('pending')
  expect([getStatus, wait].map(call => call.mock.calls.length)).toEqual([requests, requests - 1])
  // The slice drops `status_poll started`, which comes first in each case.
  expect(story().slice(1)).toEqual([`status_poll pending ${requests}`, 'terminal pending'])
})

test('a status that can’t be read ends the poll', async () => {
  const offline = new Error('offline')
  const { options, story } = startPayment(pending, offline)
  // `toBe` wants the very same error object, so wrapping it on the way out would fail here.
  await expect(finishByStatusPoll(options, 'tx')).rejects.toBe(offline)
  expect(story().slice(1)).toEqual(['status_poll failed 2', 'terminal failed'])
})

const launch: ClientLaunch = { launchType: 'wechat_h5', paymentTransactionId: 'tx', h5Url: 'u' }

test('a payment page is opened, or the failure told and passed on', async () => {
  const { options, story } = startPayment()
  // The first call resolves and later ones reject, so the two `open()` calls below see a success
  // and then a failure.
  const redirect = vi.fn().mockResolvedValueOnce(undefined).mockRejectedValue(new Error('blocked'))
  const open = () => launchByRedirect({ ...options, bridge: { redirect } }, launch, 'u')
  await expect(open()).resolves.toEqual({ status: 'redirect', paymentTransactionId: 'tx' })
  await expect(open()).rejects.toThrow('blocked')
  expect(story()).toEqual([
    'provider_launch succeeded',
    'terminal redirected',
    'provider_launch failed',
    'terminal failed',
  ])
})

test('what a provider says is told in our words', () => {
  const { options, told, story } = startPayment()
  for (const answer of ['success', 'cancel', 'ok', 'timeout'])
    emitBridgeLaunchOutcome(options, launch, answer)
  // The second word of a story line is the outcome. "ok" is not a word the mapping knows, so it
  // comes out as `failed`.
  expect(story().map(line => line.split(' ')[1])).toEqual(['succeeded', 'cancelled', 'failed', 'pending'])
  expect(told[3]).toMatchObject({ reasonCode: 'provider_bridge_timeout', launchType: 'wechat_h5' })
})

test('a provider that keeps silent times out, and leaves no timer behind when it answers', async () => {
  vi.useFakeTimers()
  // This promise doesn't settle, which leaves the timer as the only thing that can end the race.
  const silent = () => new Promise<string>(() => {})
  const late = raceLaunchTimeout({ providerLaunchTimeoutMs: 15_000 }, silent)
  await vi.advanceTimersByTimeAsync(15_000)
  await expect(late).resolves.toBe('timeout')

  await expect(raceLaunchTimeout({ providerLaunchTimeoutMs: 15_000 }, async () => 'ok')).resolves.toBe('ok')
  // A limit that is not above zero means no limit: the launch is returned directly and no timer is
  // set.
  await expect(raceLaunchTimeout({ providerLaunchTimeoutMs: -1 }, async () => 'ok')).resolves.toBe('ok')
  // Had the answered 15 s race left its timer running, the count would be 1.
  expect(vi.getTimerCount()).toBe(0)
  vi.useRealTimers()
})

/*
 * Drives the readiness controller with a fake clock and a mocked adapter, so that renewals, late
 * answers and launch results come in a chosen order. The helper builds both around one clock; each
 * test starts the controller, lets time pass and checks what it reports or how often it asked.
 * Passing zero time is enough for an answer that is already on its way.
 */
import { expect, test, vi } from 'vitest'
import type { ClientLaunch } from '@/api/commerce/parseClientLaunch.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import type { PaymentContext, PaymentContextFailure } from '@/shared/payments/PaymentContext.ts'
import { TX } from '@/shared/payments/testing/samplePayment.ts'
import type { PaymentBuildAdapter } from '../context/createAndroidPaymentBuildAdapter.ts'
import { passTime } from '../testing/passTime.ts'
import { createPaymentReadiness } from './createPaymentReadiness.ts'
import { canStartPayment, paymentReadinessNotice } from './paymentReadinessState.ts'

const MINUTE = 60_000
const clientLaunch: ClientLaunch = {
  launchType: 'wechat_app',
  paymentTransactionId: TX,
  appPay: { prepayid: 'x' },
}

/** `validForMs`: what the server grants, by its own clock. */
function startReadiness(validForMs = 30 * MINUTE) {
  const clock = fakeClock()
  // Built at each request, so the expiry counts from the moment of asking. A negative `validForMs`
  // gives a context that has run out on arrival.
  const grant = (): PaymentContext => ({
    status: 'ready',
    surface: 'native_shell',
    grantToken: `grant ${acquireContext.mock.calls.length}`,
    expiresAt: new Date(clock.now() + validForMs).toISOString(),
  })
  const acquireContext = vi.fn<PaymentBuildAdapter['acquireContext']>(async () => grant())
  const launch = vi.fn<PaymentBuildAdapter['launch']>()
  const reportExplicitCancel = vi.fn()
  const readiness = createPaymentReadiness({
    flow: 'recharge',
    adapter: {
      buildTarget: 'android_app',
      acquireContext,
      // The controller demands a launchProof for the surface weapp only, so this proof passes
      // without one.
      freshCheckoutProof: async () => ({ surface: 'native_shell' }),
      launch,
    },
    reportExplicitCancel,
    clock,
  })
  const state = () => readiness.current().state
  return { readiness, clock, acquireContext, launch, reportExplicitCancel, state }
}

test('a context is asked for once the page needs it, and a minute before it runs out', async () => {
  const { readiness, clock, acquireContext, state } = startReadiness()
  readiness.start(false)
  await passTime(clock, MINUTE)
  expect([state(), acquireContext.mock.calls.length]).toEqual(['context_missing', 0])

  readiness.start()
  expect(state()).toBe('proof_in_progress')
  // Granted for 30 minutes and renewed one minute early, the context is due 29 minutes after it
  // was asked for. A second before that there is still one request.
  await passTime(clock, 29 * MINUTE - 1000)
  expect([state(), acquireContext.mock.calls.length]).toEqual(['context_ready', 1])
  await passTime(clock, 1000)
  expect(acquireContext).toHaveBeenLastCalledWith({ flow: 'recharge', forceRefresh: true })

  // Cancels the planned renewal and outdates a request still under way, so another hour brings no
  // third call.
  readiness.stop()
  await passTime(clock, 60 * MINUTE)
  expect(acquireContext).toHaveBeenCalledTimes(2)
})

test('a phone whose clock runs ahead doesn’t ask without end', async () => {
  const { readiness, clock, acquireContext } = startReadiness(-60 * MINUTE)
  readiness.start()
  // Requests fall at 0 s, at once again because the grant has already expired, then at 60 s and
  // 120 s, since automatic renewals keep a minute apart. The fifth would come at 180 s.
  await passTime(clock, 3 * MINUTE - 1000)
  expect(acquireContext).toHaveBeenCalledTimes(4)
})

test('WeChat doesn’t open by itself while another page is read', async () => {
  const { readiness, clock, acquireContext } = startReadiness()
  readiness.start()
  await passTime(clock, 0)
  readiness.setInSight(false)
  // The timer fires at 29 minutes but only marks the renewal as due. It sets no new timer, so a
  // single request waits however long the page is hidden.
  await passTime(clock, 60 * MINUTE)
  expect(acquireContext).toHaveBeenCalledOnce()
  readiness.setInSight(true)
  expect(acquireContext).toHaveBeenCalledTimes(2)
})

test('a context isn’t renewed between a checkout and its launch', async () => {
  const { readiness, clock, launch } = startReadiness()
  readiness.start()
  await passTime(clock, 29 * MINUTE - 1000)
  // Taken at 28:59, the proof holds the context for 30 seconds. The timer of 29:00 therefore moves
  // itself to 29:29, and the launch at 29:04 still finds its generation.
  const { generation } = await readiness.freshCheckoutProof()
  await passTime(clock, 5000)
  launch.mockResolvedValue({ ...clientLaunch, outcome: 'outcome_unknown' })
  await expect(readiness.launch({ clientLaunch, generation })).resolves.toBeDefined()
  // Now it is 29:29: the hold ends and generation 2 comes in, even though the payment's outcome is
  // still unknown.
  await passTime(clock, 25_000)
  expect(readiness.isGenerationCurrent(generation)).toBe(false)
})

test('only the newest answer counts', async () => {
  const { readiness, clock, acquireContext } = startReadiness()
  let answerFirst = (_: PaymentContext) => {}
  acquireContext.mockImplementationOnce(() => new Promise(resolve => (answerFirst = resolve)))
  readiness.start()
  void readiness.refresh()
  await passTime(clock, 0)
  // This refusal answers request 1 while the counter stands at 2, so it is dropped; otherwise the
  // state would become proof_rejected. The generation counts accepted contexts, not requests,
  // hence 1.
  answerFirst({ status: 'unavailable', reasonCode: 'PAYMENT_CONTEXT_PROOF_REJECTED' })
  await passTime(clock, 0)
  expect(readiness.current()).toMatchObject({ state: 'context_ready', generation: 1 })
})

// Each row holds a reason, its state, the notice and whether a payment may start. The hand-off row
// can start without a context and has no notice.
test.each<[PaymentContextFailure, string, string | undefined, boolean]>([
  ['PAYMENT_CONTEXT_PROOF_REJECTED', 'proof_rejected', '支付认证已失效，请重新认证', false],
  ['PAYMENT_CONTEXT_SURFACE_UNAVAILABLE', 'bridge_unavailable', '当前端暂不可支付', false],
  ['CLIENT_UPGRADE_REQUIRED', 'bridge_unavailable', '请升级客户端后重试', false],
  ['PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED', 'handoff_ready', undefined, true],
])('without a context for %s the page knows what to say', async (reasonCode, state, message, canStart) => {
  const { readiness, clock, acquireContext } = startReadiness()
  acquireContext.mockResolvedValue({ status: 'unavailable', reasonCode })
  readiness.start()
  await passTime(clock, 0)
  expect(readiness.current().state).toBe(state)
  expect(paymentReadinessNotice(readiness.current())?.message).toBe(message)
  expect(canStartPayment(readiness.current())).toBe(canStart)
})

test('a context that is renewed during a launch leaves the launch alone', async () => {
  const { readiness, clock, launch, state } = startReadiness()
  readiness.start()
  await passTime(clock, 0)
  let answer = (_: Awaited<ReturnType<PaymentBuildAdapter['launch']>>) => {}
  launch.mockImplementation(() => new Promise(resolve => (answer = resolve)))
  // Runs as far as the adapter call before `refresh` begins, so it launches with the first
  // context.
  const launched = readiness.launch({ clientLaunch, generation: 1 })
  await readiness.refresh()
  expect(readiness.current()).toMatchObject({ state: 'launching', generation: 2 })

  // Accepted although the generation is now 2: an answer is matched by launch counter, transaction
  // and launch type. A new launch, by contrast, must name the current generation.
  answer({ paymentTransactionId: TX, launchType: 'wechat_app', outcome: 'outcome_unknown' })
  await launched
  expect(state()).toBe('outcome_unknown')
  await expect(readiness.launch({ clientLaunch, generation: 1 })).rejects.toThrow('no longer current')
})

test('an answer of WeChat that comes after the page has given up changes nothing', async () => {
  const { readiness, clock, launch, reportExplicitCancel, state } = startReadiness()
  readiness.start()
  await passTime(clock, 0)
  launch.mockImplementation(async () => {
    // Raises the launch counter before the adapter answers, so `launch` returns the cancel to its
    // caller without putting it into the state.
    readiness.finishLaunch('outcome_unknown')
    return { paymentTransactionId: TX, launchType: 'wechat_app', outcome: 'explicit_cancel' }
  })
  await readiness.launch({ clientLaunch, generation: 1 })
  expect(state()).toBe('outcome_unknown')
  expect(reportExplicitCancel).not.toHaveBeenCalled()

  // The context was kept through the launch, so a failed payment leads back to context_ready and
  // not to context_missing.
  readiness.settleServerTruth('failed')
  expect(state()).toBe('context_ready')
  readiness.finishLaunch('explicit_cancel', TX)
  expect(reportExplicitCancel).toHaveBeenCalledExactlyOnceWith(TX)
  expect(canStartPayment(readiness.current())).toBe(true)
})

test('a proof for a context that is gone is worth nothing, and says nothing of the new one', async () => {
  const { readiness, clock, state } = startReadiness()
  readiness.start()
  await passTime(clock, 0)
  // The proof notes generation 1, then `refresh` clears the context before the proof is checked.
  // It rejects, but leaves the state alone because its generation is no longer current.
  const proof = readiness.freshCheckoutProof()
  const refreshed = readiness.refresh()
  await expect(proof).rejects.toThrow('rotated')
  await refreshed
  expect(state()).toBe('context_ready')
  await expect(readiness.freshCheckoutProof()).resolves.toMatchObject({ generation: 2 })
})

/*
 * Checks the hand-off's phases, its stored record and the fallback that decides whether the
 * mini-program takes over. Several pages in one test share `localStorage` and the fake clock, so
 * opening another page plays a later visit that finds what the earlier one left. The server's
 * answers come from a queue given to each page.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { shellEnvironment } from '@/platform/wechat/shellEnvironment.ts'
import { type FakeClock, fakeClock } from '@/shared/fakeClock.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import type { PaymentHandoffStatus } from '@/shared/payments/paymentHandoff.ts'
import { TX } from '@/shared/payments/testing/samplePayment.ts'
import { createPaymentHandoff } from './createPaymentHandoff.ts'
import { createPaymentSurfaceFallback } from './usePaymentSurfaceFallback.ts'

const intent: PaymentIntent = { intentType: 'credit_pack_purchase', orgSkuId: 'pack' }
let time: FakeClock
beforeEach(() => {
  localStorage.clear()
  time = fakeClock()
})

/**
 * Each status poll takes one answer from the queue, and an `Error` is thrown as a failed request.
 * Once the queue is empty the answer is pending. The page is opened at once, so a record already
 * in storage is taken up before the test goes on.
 */
function openPage(...statuses: (PaymentHandoffStatus | Error)[]) {
  const onSettled = vi.fn()
  const openUrl = vi.fn(async (_url: string) => {})
  const client = {
    createPaymentHandoff: vi.fn(async () => ({
      handoffId: 'handoff-1',
      expiresAt: new Date(time.now() + 60_000).toISOString(),
      urlLink: 'https://wechat.example/go',
    })),
    getPaymentHandoffStatus: vi.fn(async () => {
      const status = statuses.shift()
      if (status instanceof Error) throw status
      return status ?? { status: 'pending' }
    }),
  }
  const handoff = createPaymentHandoff({ onSettled, client, openUrl, storage: localStorage, clock: time })
  handoff.open()
  const phase = () => handoff.useHandoff.getState().phase
  return { handoff, client, openUrl, onSettled, phase }
}

test('a payment that goes on in WeChat is remembered, and told once when it is paid', async () => {
  const { handoff, openUrl } = openPage()
  // The expectation runs inside the opening of WeChat: the record must already be stored by then,
  // because the app may not come back from there.
  openUrl.mockImplementation(async () => expect(localStorage).toHaveLength(1))
  await handoff.start(intent, 'key')
  expect(openUrl).toHaveBeenCalledExactlyOnceWith('https://wechat.example/go')

  const paid = { status: 'claimed', payment: { status: 'succeeded', paymentTransactionId: TX } }
  const later = openPage(new Error('offline'), paid)
  expect(later.phase()).toBe('awaiting_return')
  // The second poll starts while the first is waiting and returns without asking. One request is
  // made, it uses up the offline error, and the phase stays as it was.
  await Promise.all([later.handoff.poll(), later.handoff.poll()])
  expect([later.phase(), later.client.getPaymentHandoffStatus.mock.calls.length]).toEqual([
    'awaiting_return',
    1,
  ])
  // The first of these polls gets the paid answer. The second finds the hand-off among the settled
  // ones, so `onSettled` isn't called again.
  await later.handoff.poll()
  await later.handoff.poll()
  expect(later.phase()).toBe('succeeded')
  expect(later.onSettled).toHaveBeenCalledExactlyOnceWith(TX)
  expect(localStorage).toHaveLength(0)
})

test('a hand-off that was cancelled, or whose time is over, is forgotten', async () => {
  await openPage().handoff.start(intent, 'key')
  const cancelled = openPage({ status: 'cancelled' })
  await cancelled.handoff.poll()
  expect([cancelled.phase(), localStorage.length]).toEqual(['idle', 0])

  await openPage().handoff.start(intent, 'key')
  // The record expires 60,000 ms after its creation, so this is one millisecond past its end.
  // Opening the page is enough to remove it, without a poll.
  time.advance(60_001)
  expect([openPage().phase(), localStorage.length]).toEqual(['idle', 0])
})

test.each([
  {
    name: 'the server asks for it',
    signal: { error: { code: 'PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED' } },
    takes: true,
  },
  {
    name: 'this client can’t pay',
    signal: { error: { code: 'PAYMENT_CONTEXT_SURFACE_UNAVAILABLE' } },
    takes: false,
  },
  { name: 'anything else fails', signal: { error: new Error('offline') }, takes: false },
])('in the phone shell the mini-program takes over when $name: $takes', async ({ signal, takes }) => {
  const start = vi.fn(async () => {})
  const { handle, execute } = createPaymentSurfaceFallback(start)
  expect(await handle(signal, intent, 'key')).toBe(takes)
  // Counted before the `execute` calls below, the last of which starts a hand-off in each case.
  expect(start).toHaveBeenCalledTimes(takes ? 1 : 0)
  expect(await execute({ type: 'offer_checkout' }, intent, 'key')).toBe(false)
  // The action is the right one, but a key of 129 characters is turned down with false, not with
  // an exception.
  expect(await execute({ type: 'mini_program_handoff' }, intent, 'k'.repeat(129))).toBe(false)
  expect(await execute({ type: 'mini_program_handoff' }, intent, 'key')).toBe(true)
})

test('a hand-off that can’t begin, or has nowhere to go, leaves the payment where it is', async () => {
  const action = { type: 'mini_program_handoff' } as const
  const broken = createPaymentSurfaceFallback(async () => {
    throw new Error('offline')
  })
  expect(await broken.execute(action, intent, 'key')).toBe(false)
  const start = vi.fn(async () => {})
  // Only the platform differs from the environment used above, where the same action and key were
  // accepted.
  const ios = createPaymentSurfaceFallback(start, () => ({ ...shellEnvironment(), platform: 'ios' }))
  expect(await ios.execute(action, intent, 'key')).toBe(false)
  expect(start).not.toHaveBeenCalled()
})

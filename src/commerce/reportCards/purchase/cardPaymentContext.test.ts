/*
 * Checks how long a payment context is shared and when a new one is asked for. A fake clock moves
 * time by hand, and the number of calls to acquireContext shows whether the kept context was used.
 */
import { expect, test, vi } from 'vitest'
import type { PaymentBuildAdapter } from '@/payments/context/createAndroidPaymentBuildAdapter.ts'
import { fakeClock } from '@/shared/fakeClock.ts'
import type { PaymentContext } from '@/shared/payments/PaymentContext.ts'
import { createCardPaymentContext } from './cardPaymentContext.ts'

const MINUTE_MS = 60_000

/** `aheadMs`: how far the phone's clock runs ahead of the server's. */
function openShop({ aheadMs = 0 } = {}) {
  const clock = fakeClock()
  // The call is already counted when this runs, so the first token is "grant-1". The context lasts
  // 30 minutes by the server's clock, which is the phone's time less aheadMs.
  const acquireContext = vi.fn(
    async (): Promise<PaymentContext> => ({
      status: 'ready',
      surface: 'native_shell',
      grantToken: `grant-${acquireContext.mock.calls.length}`,
      expiresAt: new Date(clock.now() - aheadMs + 30 * MINUTE_MS).toISOString(),
    }),
  )
  const context = createCardPaymentContext(
    { acquireContext } as Partial<PaymentBuildAdapter> as PaymentBuildAdapter,
    clock,
  )
  return { clock, acquireContext, context }
}

test('all pages share one context until it runs out', async () => {
  const { clock, acquireContext, context } = openShop()
  // The second call comes before the first has its answer, so both must wait for the same request.
  const [first, second] = await Promise.all([context.get(), context.get()])
  expect(second).toBe(first)
  if (first.status !== 'ready') throw new Error('no context')
  const { isGenerationCurrent } = context.launcherFor(first)

  // After 28 of the 30 minutes the context is still good. One minute later it counts as run out,
  // though a minute remains, and the launcher and get must agree on that.
  clock.advance(28 * MINUTE_MS)
  expect([await context.get(), isGenerationCurrent(0)]).toEqual([first, true])
  clock.advance(MINUTE_MS)
  expect(isGenerationCurrent(0)).toBe(false)
  expect(await context.get()).toMatchObject({ grantToken: 'grant-2' })
  expect(acquireContext).toHaveBeenCalledTimes(2)
})

test('on a phone whose clock runs ahead a context lives long enough to pay', async () => {
  // With the phone an hour ahead, the context seems to have expired 30 minutes before it arrived.
  // It must still be kept just short of a minute, instead of being asked for on each call.
  const { clock, acquireContext, context } = openShop({ aheadMs: 60 * MINUTE_MS })
  await context.get()
  clock.advance(MINUTE_MS - 1)
  await context.get()
  expect(acquireContext).toHaveBeenCalledTimes(1)
})

test('the context of someone who signs out meanwhile isn’t kept for the next person', async () => {
  const { acquireContext, context } = openShop()
  const asked = context.get()
  // Comes while the request is under way. The late answer still reaches its caller, but the next
  // get has to ask again.
  context.forget()
  await asked
  await context.get()
  expect(acquireContext).toHaveBeenCalledTimes(2)
})

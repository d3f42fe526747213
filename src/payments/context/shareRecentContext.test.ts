/*
 * Checks when a payment context is reused and when the wrapped adapter is asked again, by counting
 * the calls that reach it.
 */
import { expect, test, vi } from 'vitest'
import { fakeClock } from '@/shared/fakeClock.ts'
import type { PaymentContext } from '@/shared/payments/PaymentContext.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import type { PaymentBuildAdapter } from './createAndroidPaymentBuildAdapter.ts'
import { shareRecentContext } from './shareRecentContext.ts'

const ready: PaymentContext = {
  status: 'ready',
  surface: 'native_shell',
  grantToken: 'grant',
  expiresAt: '2099-01-01T00:00:00Z',
}

test('WeChat opens once for a page and what prepares it, but anew for a renewal, later, or another person', async () => {
  const clock = fakeClock()
  const acquireContext = vi.fn(async (): Promise<PaymentContext> => ready)
  const adapter = shareRecentContext(
    { acquireContext } as Partial<PaymentBuildAdapter> as PaymentBuildAdapter,
    clock,
  )
  const flow = 'recharge'
  // The second call comes before the first has resolved, yet it gets the same promise: the entry
  // is stored when the context is asked for, not when it arrives.
  await Promise.all([adapter.acquireContext({ flow }), adapter.acquireContext({ flow })])
  await adapter.acquireContext({ flow })
  expect(acquireContext).toHaveBeenCalledTimes(1)

  await adapter.acquireContext({ flow, forceRefresh: true })
  // Contexts are shared for less than 60,000 ms, so exactly a minute after the renewal a new one
  // is acquired.
  clock.advance(60_000)
  await adapter.acquireContext({ flow })
  useSessionStore.getState().setSession('anna', 'token', 'refresh')
  await adapter.acquireContext({ flow })
  expect(acquireContext).toHaveBeenCalledTimes(4)

  acquireContext.mockResolvedValue({
    status: 'unavailable',
    reasonCode: 'PAYMENT_CONTEXT_SURFACE_UNAVAILABLE',
  })
  // Another flow has its own entry, and an unavailable answer is removed from it. So both calls
  // get through: 4 + 2 = 6.
  await adapter.acquireContext({ flow: 'subscription' })
  await adapter.acquireContext({ flow: 'subscription' })
  expect(acquireContext).toHaveBeenCalledTimes(6)
})

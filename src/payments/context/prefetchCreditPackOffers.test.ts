/*
 * Checks that the prefetch fills the cache when it can and stays silent when it can't.
 * `startPrefetch` gives each test its own cache and fakes for the context and the offers.
 */
import { expect, test, vi } from 'vitest'
import { createQueryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { paymentBuildAdapter } from './paymentBuildAdapter.ts'
import { prefetchCreditPackOffers } from './prefetchCreditPackOffers.ts'

const context = { status: 'ready', surface: 'native_shell', grantToken: 'grant', expiresAt: '' } as const

function startPrefetch() {
  const cache = createQueryClient()
  const acquireContext = vi.fn<typeof paymentBuildAdapter.acquireContext>(async () => context)
  const listCreditPackOffers = vi.fn(async () => [])
  const prefetch = () =>
    prefetchCreditPackOffers({
      cache,
      adapter: { ...paymentBuildAdapter, acquireContext },
      listCreditPackOffers,
    })
  const cached = () => cache.getQueryData(queryKeys.creditPackOffers('native_shell'))
  return { prefetch, cached, acquireContext, listCreditPackOffers }
}

test('packs are loaded once a minute', async () => {
  const { prefetch, cached, listCreditPackOffers } = startPrefetch()
  // This fakes `Date` as well, so advancing the timers ages the cached packs.
  vi.useFakeTimers()
  await prefetch()
  expect(cached()).toEqual([])
  vi.advanceTimersByTime(59_999)
  await prefetch()
  expect(listCreditPackOffers).toHaveBeenCalledExactlyOnceWith({ paymentContextGrantToken: 'grant' })
  // At 59,999 ms the packs were still fresh. This millisecond completes the minute, and the next
  // prefetch loads them again.
  vi.advanceTimersByTime(1)
  await prefetch()
  expect(listCreditPackOffers).toHaveBeenCalledTimes(2)
  vi.useRealTimers()
})

test('nobody hears of a failure', async () => {
  const { prefetch, cached, acquireContext, listCreditPackOffers } = startPrefetch()
  // First the context fails, which ends the prefetch before the offers are requested; then the
  // offers fail, which leaves the cache empty. Both prefetches must still resolve.
  acquireContext.mockRejectedValueOnce(new Error('no shell'))
  await prefetch()
  expect(listCreditPackOffers).not.toHaveBeenCalled()
  listCreditPackOffers.mockRejectedValueOnce(new Error('offline'))
  await prefetch()
  expect(cached()).toBeUndefined()
})

test('the packs of the person before are dropped', async () => {
  const { prefetch, cached, listCreditPackOffers } = startPrefetch()
  listCreditPackOffers.mockImplementation(async () => {
    // The session ends while the offers are on their way, so the session number taken at the start
    // no longer matches.
    useSessionStore.getState().clear()
    return []
  })
  await prefetch()
  expect(cached()).toBeUndefined()
})

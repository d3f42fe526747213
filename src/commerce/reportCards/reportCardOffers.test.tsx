/*
 * Checks how often WeChat is opened for a payment context while the network goes and comes back.
 * Each test opens a page on a fresh query cache with a mocked adapter, and counts the calls to
 * `acquireContext`, each of which stands for WeChat opening. Prices should recover by themselves
 * where that is possible, but a reconnect alone must not send anybody to WeChat a second time.
 */
import { onlineManager, QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { paymentBuildAdapter } from '@/payments/context/paymentBuildAdapter.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { PaymentContext } from '@/shared/payments/PaymentContext.ts'
import { createQueryClient } from '@/state/queryClient.ts'
import { useCheapestMembership } from '../credits/useCheapestMembership.ts'
import { cardPaymentContext } from './purchase/cardPaymentContext.ts'
import { useReportCardOffers } from './reportCardOffers.ts'

const ready: PaymentContext = {
  status: 'ready',
  surface: 'native_shell',
  grantToken: 'grant',
  expiresAt: '2099-01-01T00:00:00Z',
}
const declined: PaymentContext = { status: 'unavailable', reasonCode: 'PAYMENT_CONTEXT_PROOF_REJECTED' }

/** Goes into a tunnel, and out of it. */
const loseNetwork = () => act(() => onlineManager.setOnline(false))
/**
 * The online state is shared by all tests, so one that loses the network has to find it again
 * before it ends.
 */
const findNetwork = () => act(() => onlineManager.setOnline(true))

function openPage<Answer>(useAnswer: () => Answer, context: PaymentContext) {
  // A context held from an earlier test would be reused, and the adapter would never be asked.
  cardPaymentContext.forget()
  const openWechat = vi.spyOn(paymentBuildAdapter, 'acquireContext').mockResolvedValue(context)
  const cache = createQueryClient()
  // Keeps the app's other query defaults, so its real retry rules are tested, only without the
  // wait between tries.
  cache.setDefaultOptions({ queries: { ...cache.getDefaultOptions().queries, retryDelay: 0 } })
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={cache}>{children}</QueryClientProvider>
  )
  return { page: renderHook(useAnswer, { wrapper }).result, openWechat, cache }
}

test('WeChat opens once for who declines it, also when the network comes back', async () => {
  const { page, openWechat, cache } = openPage(useReportCardOffers, declined)
  await waitFor(() => expect(page.current.isError).toBe(true))
  loseNetwork()
  findNetwork()
  // A fetch that the reconnect had started would be waited for here, so the count below can't miss
  // it.
  await waitFor(() => expect(cache.isFetching()).toBe(0))
  expect(openWechat).toHaveBeenCalledTimes(1)
  // Who wants to try again may.
  await act(() => page.current.refetch())
  // Only a ready context is held, so after a refusal each new request asks the adapter again.
  expect(openWechat).toHaveBeenCalledTimes(2)
})

test('cards that couldn’t be listed in a tunnel come by themselves after it, and WeChat opens only then', async () => {
  const listOffers = vi.spyOn(quietCommerceClient, 'listReportCardOffers')
  // The first request fails as it would offline, and later ones bring an empty list.
  listOffers.mockRejectedValueOnce(new HttpError('network', 'Failed to fetch')).mockResolvedValue([])
  loseNetwork()
  const { page, openWechat } = openPage(useReportCardOffers, ready)
  // The list is asked for even while offline instead of being paused, which is why an error shows
  // up.
  await waitFor(() => expect(page.current.isError).toBe(true))
  expect(openWechat).not.toHaveBeenCalled()
  findNetwork()
  await waitFor(() => expect(page.current.data).toEqual([]))
  // One failed request in the tunnel and one after it make two lists; the context was needed only
  // for the second.
  expect([openWechat.mock.calls.length, listOffers.mock.calls.length]).toEqual([1, 2])
})

test('for the price of a membership WeChat doesn’t open again after an outage', async () => {
  // Fails every time, so the query is still in error when the network returns, which is when a
  // refetch would be tempting.
  vi.spyOn(quietCommerceClient, 'listMyOrgSkus').mockRejectedValue(new HttpError('network', ''))
  vi.spyOn(console, 'warn').mockReturnValue()
  const { openWechat, cache } = openPage(() => useCheapestMembership(true), ready)
  // Reads the state from the cache, which is new for this page, so the first query in it is the
  // one that the hook started.
  await waitFor(() => expect(cache.getQueryCache().getAll()[0]?.state.status).toBe('error'))
  loseNetwork()
  findNetwork()
  await waitFor(() => expect(cache.isFetching()).toBe(0))
  expect(openWechat).toHaveBeenCalledTimes(1)
})

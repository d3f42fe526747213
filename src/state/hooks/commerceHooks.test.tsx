/*
 * Checks the credit hooks against a mocked commerce client, each test with a query cache of its
 * own. One test follows the ledger over two pages; the others hold back or refuse the answers with
 * credit packs and watch readState beside the data. The spies have to stand before a hook is
 * rendered, since the first request may leave on mount.
 */
import { type QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, cleanup, renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { CreditPackOffer } from '@/api/commerce/parseCreditPackOffers.ts'
import { createQueryClient } from '../queryClient.ts'
import { useCreditsLedger } from './creditHooks.ts'
import { useCreditPackOffers } from './creditPackHooks.ts'

let cache: QueryClient
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={cache}>{children}</QueryClientProvider>
)

beforeEach(() => {
  cache = createQueryClient()
})
afterEach(cleanup)

test('a ledger goes on from cursor to cursor, and an empty one ends it', async () => {
  const getLedger = vi.spyOn(quietCommerceClient, 'getMyCreditsLedger')
  getLedger.mockResolvedValueOnce({ items: [], nextCursor: 'c1' })
  getLedger.mockResolvedValueOnce({ items: [], nextCursor: '' })
  // The spread reads all fields while rendering: TanStack Query rerenders only for fields that
  // were read.
  const { result } = renderHook(() => ({ ...useCreditsLedger('grant') }), { wrapper })
  await waitFor(() => expect(result.current.hasNextPage).toBe(true))
  await act(() => result.current.fetchNextPage())
  await waitFor(() => expect(result.current.hasNextPage).toBe(false))
  expect(getLedger.mock.lastCall).toEqual([{ line: 'grant', cursor: 'c1' }])
})

const pack = (orgSkuId: string) => ({ orgSkuId }) as CreditPackOffer

test('only the newest payment context fills the credit packs', async () => {
  // Keeps the resolver of each request under its token, so that the test can answer them in any
  // order.
  const answers = new Map<string, (offers: CreditPackOffer[]) => void>()
  vi.spyOn(quietCommerceClient, 'listCreditPackOffers').mockImplementation(
    ({ paymentContextGrantToken: token }) => new Promise(resolve => answers.set(token, resolve)),
  )
  const { result, rerender } = renderHook(
    (generation: number) =>
      useCreditPackOffers({
        surface: 'native_shell',
        options: { paymentContextGrantToken: `grant-${generation}` },
        generation,
        enabled: true,
      }),
    { wrapper, initialProps: 0 },
  )
  // Generation 0 means no payment context yet, so nothing is requested although a token is there.
  expect(result.current.readState).toBe('idle')
  rerender(1)
  rerender(2)
  expect(result.current.readState).toBe('loading')
  await act(async () => answers.get('grant-2')?.([pack('new')]))
  // The older answer comes last and would overwrite 'new', had the effect's cleanup not marked its
  // request as outdated.
  await act(async () => answers.get('grant-1')?.([pack('old')]))
  await waitFor(() => expect(result.current.data).toEqual([pack('new')]))
  expect(result.current.readState).toBe('idle')
  // No 'grant-0' among them: the first render asked for nothing.
  expect([...answers.keys()]).toEqual(['grant-1', 'grant-2'])
})

test('without a payment context the public packs are read, and a failure is told', async () => {
  vi.spyOn(quietCommerceClient, 'listCreditPackSafeCatalog').mockRejectedValue(new Error('offline'))
  // With safeCatalog the generation isn't looked at, so 0 still leads to a request.
  const reader = { surface: 'native_shell', generation: 0, enabled: true, safeCatalog: true }
  const { result } = renderHook(() => useCreditPackOffers(reader), { wrapper })
  await waitFor(() => expect(result.current.readState).toBe('error'))
})

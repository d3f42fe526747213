/*
 * Follows the hook through one delivery on fake timers: five questions in ten seconds, a stop at
 * thirty, no text once the benefits are applied, and a fresh count when the status goes back to
 * processing. The spied refetchQueries answers at once, so its number of calls is the number of
 * attempts.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook } from '@testing-library/react'
import type { ReactNode } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { SubscriptionOverview } from '@/api/membershipEndpoints.ts'
import { createQueryClient } from '@/state/queryClient.ts'
import { useAllowanceDelivery } from './useAllowanceDelivery.ts'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test('benefits on their way are asked after for a minute, and told of until they are there', async () => {
  const cache = createQueryClient()
  const ask = vi.spyOn(cache, 'refetchQueries').mockResolvedValue()
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={cache}>{children}</QueryClientProvider>
  )
  const { result, rerender } = renderHook(
    (status: SubscriptionOverview['allowanceDeliveryStatus']) => useAllowanceDelivery(status),
    { wrapper, initialProps: 'processing' },
  )
  // Time moves a second at a time, each in its own act: the hook sets its next timer in an effect,
  // so a render has to come between two timers.
  const pass = async (seconds: number) => {
    for (let left = seconds; left > 0; left--) await act(() => vi.advanceTimersByTimeAsync(1000))
  }

  await pass(10)
  expect([result.current, ask.mock.calls.length]).toEqual(['权益处理中', 5])
  await pass(120)
  expect([result.current, ask.mock.calls.length]).toEqual(['权益仍在处理中，可稍后回来查看', 30])

  rerender('applied')
  expect(result.current).toBeNull()
  rerender('processing')
  await pass(2)
  expect([result.current, ask.mock.calls.length]).toEqual(['权益处理中', 31])
})

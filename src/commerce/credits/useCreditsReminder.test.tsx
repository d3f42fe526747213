/*
 * Runs useCreditsReminder with spied API clients and a context that stands for the page's
 * visibility. It is one continuous story of a lapsed renewal, a payment, low credits and a lost
 * connection. The steps share queryClient and build on each other, so their order matters.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { PageVisibleContext } from '@/pagestack/usePageShow.ts'
import { queryClient } from '@/state/queryClient.ts'
import { forgetMembership } from '../membership/membershipData.ts'
import { useCreditsReminder } from './useCreditsReminder.ts'

test('a reminder stays without being asked for again, until something is paid', async () => {
  const renewal = { kind: 'lapsed', periodEnd: '', currency: 'CNY' }
  const lowBalance = { threshold: 'other_50k', direction: 'recharge' } as const
  const getRenewal = vi
    .spyOn(quietCommerceClient, 'getRenewalReminder')
    .mockResolvedValue({ reminder: renewal })
  const getLowBalance = vi.spyOn(quietApiClient, 'getLowBalanceReminder')
  getLowBalance.mockResolvedValue({ reminder: lowBalance })
  let isVisible = true
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>
      <PageVisibleContext value={isVisible}>{children}</PageVisibleContext>
    </QueryClientProvider>
  )
  const { result, rerender } = renderHook(useCreditsReminder, { wrapper })
  const shown = () => [result.current.renewal.reminder, result.current.lowBalance.reminder]
  // The wrapper reads isVisible when it renders, so each change needs its own rerender; together
  // they make up one visit to the page.
  function leaveAndReturn() {
    for (isVisible of [false, true]) rerender()
  }

  await waitFor(() => expect(shown()).toEqual([renewal, null]))
  leaveAndReturn()
  // Coming back asked for nothing, because a reminder was already shown. Low credits were not
  // asked for at all, as that query waits until the renewal has none.
  expect([getRenewal.mock.calls.length, getLowBalance.mock.calls.length]).toEqual([1, 0])

  // The membership is paid for: now only credits run low.
  getRenewal.mockResolvedValue({ reminder: null })
  // The null answer has to be set up before this, for the request that follows; it then lets the
  // low balance query start.
  await act(forgetMembership)
  await waitFor(() => expect(shown()).toEqual([null, lowBalance]))

  // On a broken line nobody knows whether it still holds.
  getLowBalance.mockRejectedValue(new Error('offline'))
  // Without this the return would not ask again, since a reminder is still shown, and the failure
  // would go unnoticed.
  result.current.lowBalance.follow()
  leaveAndReturn()
  await waitFor(() => expect(shown()).toEqual([null, null]))
})

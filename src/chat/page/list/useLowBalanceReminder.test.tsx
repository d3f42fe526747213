/*
 * Drives the hook through the status of the chat and watches the reminder that it returns. The
 * status is set in the real store, the API is replaced by spies, and the hooks share the app's own
 * `queryClient`, so that invalidating a key in a test reaches their queries.
 */
import { QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { ChatStatus } from '@/chat/engine/state/ChatState.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { useCreditsReminder } from '@/commerce/credits/useCreditsReminder.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { useLowBalanceReminder } from './useLowBalanceReminder.ts'

const reminder = { threshold: 'other_50k', direction: 'recharge' } as const
const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
)
/**
 * Replaces the status alone; the rest of `chat` stays as it was.
 */
const become = (status: ChatStatus) =>
  act(async () => useChatStore.setState(({ chat }) => ({ chat: { ...chat, status } })))

test('each answer may bring a reminder of low credits, which the next question or a purchase ends', async () => {
  const ask = vi.spyOn(quietApiClient, 'getLowBalanceReminder').mockResolvedValue({ reminder })
  const { result } = renderHook(useLowBalanceReminder, { wrapper })
  // Nothing is bought: invalidating the credit queries plays the purchase.
  const buyCredits = () => act(() => queryClient.invalidateQueries({ queryKey: queryKeys.creditsAll() }))
  expect(ask).not.toHaveBeenCalled()

  await become('done')
  await waitFor(() => expect(result.current.reminder).toEqual(reminder))
  await become('sending')
  // No `waitFor` here: without `done` the hook returns null, whatever the cache holds.
  expect(result.current.reminder).toBeNull()
  await become('done')
  await waitFor(() => expect(result.current.reminder).toEqual(reminder))
  // Two answers, two requests: the query that becomes enabled and the `refetch` of the effect must
  // not both ask for the same answer.
  expect(ask).toHaveBeenCalledTimes(2)

  // Set before the purchase, because the invalidated query asks again at once.
  ask.mockResolvedValue({ reminder: null })
  await buyCredits()
  await waitFor(() => expect(result.current.reminder).toBeNull())
})

test('what the next question ends in the chat is still told on the first visit to the credits', async () => {
  vi.spyOn(quietApiClient, 'getLowBalanceReminder').mockResolvedValue({ reminder })
  vi.spyOn(quietCommerceClient, 'getRenewalReminder').mockResolvedValue({ reminder: null })
  const chat = renderHook(useLowBalanceReminder, { wrapper })
  await become('done')
  await waitFor(() => expect(chat.result.current.reminder).toEqual(reminder))
  await become('sending')
  // Mounted only after the chat has dropped its reminder. The chat clears its own query key and no
  // other, so the credits must still get theirs.
  const credits = renderHook(useCreditsReminder, { wrapper })
  await waitFor(() => expect(credits.result.current.lowBalance.reminder).toEqual(reminder))
})

import { QueryClientProvider } from '@tanstack/react-query'
import { act, renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { quietApiClient } from '@/api/apiClient.ts'
import type { ChatStatus } from '@/chat/engine/state/ChatState.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { useLowBalanceReminder } from './useLowBalanceReminder.ts'

test('each answer may bring a reminder of low credits, which the next question or a purchase ends', async () => {
  const reminder = { threshold: 'other_50k', direction: 'recharge' } as const
  const ask = vi.spyOn(quietApiClient, 'getLowBalanceReminder').mockResolvedValue({ reminder })
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
  )
  const { result } = renderHook(useLowBalanceReminder, { wrapper })
  const become = (status: ChatStatus) =>
    act(async () => useChatStore.setState(({ chat }) => ({ chat: { ...chat, status } })))
  const buyCredits = () => act(() => queryClient.invalidateQueries({ queryKey: queryKeys.creditsAll() }))
  expect(ask).not.toHaveBeenCalled()

  await become('done')
  await waitFor(() => expect(result.current.reminder).toEqual(reminder))
  await become('sending')
  expect(result.current.reminder).toBeNull()
  await become('done')
  await waitFor(() => expect(result.current.reminder).toEqual(reminder))
  expect(ask).toHaveBeenCalledTimes(2)

  ask.mockResolvedValue({ reminder: null })
  await buyCredits()
  await waitFor(() => expect(result.current.reminder).toBeNull())
})

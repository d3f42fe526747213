import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { lowBalanceQuery } from '@/state/hooks/reminderQuery.ts'
import { queryKeys } from '@/state/queryKeys.ts'

/** What is over in the chat is still told on the page of credits. */
const chatQuery = { ...lowBalanceQuery, queryKey: queryKeys.chatLowBalanceReminder() }

/** Asked for after each answer. It is gone with the next question, or when something is paid. */
export function useLowBalanceReminder() {
  const cache = useQueryClient()
  const isAnswered = useChatStore(({ chat }) => chat.status === 'done')
  const { data, isStale, refetch } = useQuery({ ...chatQuery, enabled: isAnswered })
  const dismiss = () => cache.setQueryData(chatQuery.queryKey, null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each answer
  useEffect(() => {
    if (isAnswered) void refetch()
    else dismiss()
  }, [isAnswered])
  return { reminder: (isAnswered && !isStale && data) || null, dismiss }
}

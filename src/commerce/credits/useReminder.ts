import { useQuery, useQueryClient } from '@tanstack/react-query'
import { useRef } from 'react'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import type { reminderQuery } from '@/state/hooks/reminderQuery.ts'

/**
 * What the server reminds of. Found once it stays, and isn't asked for again, until the user deals with it. When
 * something is paid or changed, or credits come, it's gone at once, and the server is asked anew.
 */
export function useReminder<Reminder>(query: ReturnType<typeof reminderQuery<Reminder>>, enabled = true) {
  const cache = useQueryClient()
  const isFollowed = useRef(false)
  const { data, isStale, refetch } = useQuery({ ...query, enabled, refetchOnMount: 'always' })
  const reminder = (enabled && !isStale && data) || null
  usePageShow(() => {
    if (enabled && (!reminder || isFollowed.current)) void refetch()
    isFollowed.current = false
  })
  return {
    reminder,
    /** The server has nothing to remind of. */
    isNone: data === null,
    /** The user goes to settle it: on their return it may be gone. */
    follow() {
      isFollowed.current = true
    },
    dismiss: () => cache.setQueryData(query.queryKey, null),
  }
}

import { type Query, type QueryClient, useQueryClient } from '@tanstack/react-query'
import { useEffect } from 'react'
import { usePageShow, usePageVisible } from '@/pagestack/usePageShow.ts'
import { clock } from '@/shared/clock.ts'
import { eachMidnight } from '@/shared/eachMidnight.ts'
import { queryKeys } from '@/state/queryKeys.ts'

/** Home stays open under other pages, where reports are written and people added, and also overnight. */
export function useFreshHome() {
  const cache = useQueryClient()
  usePageShow(() => refreshHome(cache, clock.now()))
  const isVisible = usePageVisible()
  useEffect(
    () => (isVisible ? eachMidnight(() => refreshHome(cache, clock.now())) : undefined),
    [cache, isVisible],
  )
}

export function refreshHome(cache: QueryClient, nowMs: number) {
  // What was said of yesterday must not stand under "今日", not even for a moment.
  const isOfAnotherDay = ({ state }: Query) =>
    state.dataUpdatedAt > 0 && dayOf(state.dataUpdatedAt) !== dayOf(nowMs)
  void cache.resetQueries({ queryKey: queryKeys.homeAll(), predicate: isOfAnotherDay })
  void cache.refetchQueries({ type: 'active', predicate: hasFailed })

  // A new name or a membership may come from another phone.
  void cache.invalidateQueries({ queryKey: queryKeys.profileMe() })
  void cache.invalidateQueries({ queryKey: queryKeys.subscriptionMe() })
  void cache.invalidateQueries({ queryKey: queryKeys.reportCardBalance() })
  void cache.invalidateQueries({ queryKey: queryKeys.myReportsAll() })
  void cache.invalidateQueries({ queryKey: queryKeys.subjectsContacts() })
}

const dayOf = (ms: number) => new Date(ms).toDateString()

/** Some of home's blocks read as nothing when their request fails. */
const hasFailed = ({ state, queryKey: [family] }: Query) =>
  state.status === 'error' || (family === queryKeys.homeAll()[0] && state.data === null)

/*
 * Checks what refreshHome does to a real query cache: which entries it empties, which it marks as
 * stale and which it asks for again. The first test writes entries with a chosen age and moves the
 * clock past midnight; the second lets observed queries fail, answer with null or succeed, and
 * counts their requests.
 */
import { QueryObserver } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { createQueryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { refreshHome } from './useFreshHome.ts'

/**
 * Months count from 0, so 4 is May. The date is local, as is the day that refreshHome compares: 5
 * minutes later is 23:55 of the same day, 15 minutes later is 00:05 of the next.
 */
const evening = new Date(2026, 4, 3, 23, 50).getTime()
const minutesLater = (minutes: number) => evening + minutes * 60_000

test('the next day begins without yesterday’s words; before, only what may have changed is asked for', () => {
  const cache = createQueryClient()
  const keywords = queryKeys.homeDailyKeywords()
  for (const key of [keywords, queryKeys.subjectsContacts(), queryKeys.subjectSelf()]) {
    cache.setQueryData(key, {}, { updatedAt: evening })
  }
  refreshHome(cache, minutesLater(5))
  expect(cache.getQueryState(keywords)).toMatchObject({ data: {}, isInvalidated: false })
  expect(cache.getQueryState(queryKeys.subjectsContacts())?.isInvalidated).toBe(true)
  expect(cache.getQueryState(queryKeys.subjectSelf())?.isInvalidated).toBe(false)

  refreshHome(cache, minutesLater(15))
  expect(cache.getQueryData(keywords)).toBeUndefined()
})

test('what failed, or answered with nothing, is asked for again', async () => {
  const cache = createQueryClient()
  // Subscribing makes a query active, and only active ones are refetched after a failure. Without
  // retries the rejected one reaches its error state at once.
  const watch = (queryKey: readonly string[], queryFn: () => Promise<unknown>) =>
    new QueryObserver(cache, { queryKey, queryFn, retry: false }).subscribe(() => {})
  const broken = vi.fn().mockRejectedValue(new Error('offline'))
  const empty = vi.fn().mockResolvedValue(null)
  const fine = vi.fn().mockResolvedValue({})
  watch(queryKeys.profileMe(), broken)
  watch(queryKeys.homeCast(), empty)
  watch(queryKeys.homeDailyGrowth(), fine)
  await vi.waitFor(() => expect(cache.isFetching()).toBe(0))

  refreshHome(cache, Date.now())
  // The null counts as a failure because homeCast belongs to home's family of keys; the query that
  // answered with an object today is left alone.
  expect([broken, empty, fine].map(({ mock }) => mock.calls.length)).toEqual([2, 2, 1])
})

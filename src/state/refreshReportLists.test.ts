/*
 * Runs refreshReportLists while a report list is still on its first load, and expects the list to
 * end with the newer answer.
 */
import { QueryObserver } from '@tanstack/react-query'
import { expect, test, vi } from 'vitest'
import { queryClient } from './queryClient.ts'
import { queryKeys } from './queryKeys.ts'
import { refreshReportLists } from './refreshReportLists.ts'

test.each([
  { name: 'all reports', queryKey: queryKeys.myReportsInfinite(20) },
  { name: 'a person’s reports', queryKey: queryKeys.subjectReportsInfinite('me', 20) },
])('a report finished while $name load for the first time is among them', async ({ queryKey }) => {
  let answerLate = (_: string[]) => {}
  const queryFn = vi.fn(async () => ['new', 'old'])
  // Only the first call hangs until answerLate; the next one gets ['new', 'old'], so seeing 'new'
  // proves the list was asked for again.
  queryFn.mockReturnValueOnce(new Promise(resolve => (answerLate = resolve)))
  const page = new QueryObserver(queryClient, { queryKey, queryFn })
  page.subscribe(() => {})
  refreshReportLists()
  answerLate(['old'])
  await vi.waitFor(() => expect(page.getCurrentResult().data).toEqual(['new', 'old']))
})

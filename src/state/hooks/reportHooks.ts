import { keepPreviousData, useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { quietApiClient } from '@/api/apiClient.ts'
import type { ReportPage } from '@/shared/reports/parseReportPage.ts'
import { queryClient } from '../queryClient.ts'
import { queryKeys } from '../queryKeys.ts'
import { clientFor } from './clientFor.ts'

/** All of a person's reports, as the server has them now. */
export const reloadSubjectReports = (subjectId: string) =>
  queryClient.fetchQuery({
    queryKey: queryKeys.subjectReports(subjectId),
    queryFn: () => quietApiClient.listSubjectArtifacts(subjectId),
    staleTime: 0,
    retry: false,
  })

/** Without a page all of the person's reports come at once. */
export const useSubjectReports = (subjectId: string, page?: number, pageSize?: number, enabled = true) =>
  useQuery({
    queryKey: queryKeys.subjectReports(subjectId, page, pageSize),
    queryFn: context =>
      clientFor(context).listSubjectArtifacts(subjectId, page === undefined ? undefined : { page, pageSize }),
    enabled: enabled && subjectId !== '',
    placeholderData: keepPreviousData,
  })

// The list tells of its failures itself.
export const useSubjectReportsInfinite = (subjectId: string, pageSize: number, enabled = true) =>
  useInfiniteQuery({
    queryKey: queryKeys.subjectReportsInfinite(subjectId, pageSize),
    queryFn: ({ pageParam }) => quietApiClient.listSubjectArtifacts(subjectId, { page: pageParam, pageSize }),
    initialPageParam: 1,
    getNextPageParam: nextReportPage,
    enabled: enabled && subjectId !== '',
  })

export const useMyReportsPreview = (pageSize: number, enabled = true) =>
  useQuery({
    queryKey: queryKeys.myReportsPreview(pageSize),
    queryFn: context => clientFor(context).getMyReports({ page: 1, pageSize }),
    enabled,
  })

export const useMyReportsInfinite = (pageSize: number, enabled = true) =>
  useInfiniteQuery({
    queryKey: queryKeys.myReportsInfinite(pageSize),
    queryFn: ({ pageParam }) => quietApiClient.getMyReports({ page: pageParam, pageSize }),
    initialPageParam: 1,
    getNextPageParam: nextReportPage,
    enabled,
  })

function nextReportPage(last: ReportPage, pages: readonly ReportPage[]): number | undefined {
  const loaded = pages.reduce((count, { items }) => count + items.length, 0)
  // An empty page ends the list whatever its total says, or scrolling would ask for ever.
  return last.items.length > 0 && loaded < last.total ? pages.length + 1 : undefined
}

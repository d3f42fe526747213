import { buildReportListItems } from '@/shared/reports/reportListItems.ts'
import { reportListViewState } from '@/shared/reports/reportListViewState.ts'
import { useMyReportsInfinite, useSubjectReportsInfinite } from '@/state/hooks/reportHooks.ts'

const REPORT_LIST_PAGE_SIZE = 20

export type ReportListData = ReturnType<typeof useReportList>

/** The reports of one person; without an id, all of them. */
export function useReportList(subjectId = '') {
  const allReports = useMyReportsInfinite(REPORT_LIST_PAGE_SIZE, subjectId === '')
  const theirReports = useSubjectReportsInfinite(subjectId, REPORT_LIST_PAGE_SIZE)
  const query = subjectId ? theirReports : allReports
  const pages = query.data?.pages ?? []
  const { total = 0, lockedCount = 0 } = pages[0] ?? {}

  // The end of the page is reported on every scroll: what is under way isn't begun anew.
  const loadMore = () => void query.fetchNextPage({ cancelRefetch: false })

  return {
    view: reportListViewState({
      isLoading: query.isPending,
      isError: query.isError,
      hasLoadedData: pages.length > 0,
      total,
    }),
    rows: buildReportListItems(pages.flatMap(({ items }) => items)),
    /** Of the server's count; it may know reports that have no page here. */
    total,
    lockedCount,
    footer: footerState(query),
    reload: () => void query.refetch(),
    loadMore,
    handleEnd() {
      // After a failure the user decides, or each scroll would fail again.
      if (query.hasNextPage && !query.isFetchNextPageError) loadMore()
    },
  }
}

interface MoreToCome {
  isFetchingNextPage: boolean
  isFetchNextPageError: boolean
  hasNextPage: boolean
}

type ListFooter = 'loading' | 'failed' | 'more' | 'end'

function footerState({ isFetchingNextPage, isFetchNextPageError, hasNextPage }: MoreToCome): ListFooter {
  if (isFetchingNextPage) return 'loading'
  if (isFetchNextPageError) return 'failed'
  return hasNextPage ? 'more' : 'end'
}

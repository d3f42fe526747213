import { buildReportListItems } from '@/shared/reports/reportListItems.ts'
import { reportListViewState } from '@/shared/reports/reportListViewState.ts'
import { endlessList } from '@/state/hooks/endlessList.ts'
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
    reload: () => void query.refetch(),
    ...endlessList(query),
  }
}

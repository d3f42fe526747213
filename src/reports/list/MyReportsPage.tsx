/*
 * Shows a list of reports, opens the unlocked ones and starts the unlocking of the others. The
 * subjectId in the address picks both the list and the person whose card stands above it. Rows
 * come from useReportList, while useReportUnlock works with artifact ids alone and gets back to a
 * row through rowOf. The page sits behind a login requirement.
 */
import { useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { ReportCardCashier } from '@/commerce/reportCards/ReportCardCashier.tsx'
import { UnlockGuide } from '@/commerce/reportCards/UnlockGuide.tsx'
import { useReportUnlock } from '@/commerce/reportCards/useReportUnlock.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { openReport } from '@/navigation/openReport.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { MY_REPORTS_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { ReportListRow } from '@/shared/reports/reportListItems.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { ReportList } from './ReportList.tsx'
import { ReportRow } from './ReportRow.tsx'
import { SubjectCard } from './SubjectCard.tsx'
import { useReportList } from './useReportList.ts'

/** All reports, or with a `subjectId` in the address those of one person. */
export function MyReportsPage() {
  const { subjectId } = usePageQuery()
  const { data: profile, refetch: reloadProfile } = useProfileMe(true, quietApiClient)
  // Undefined until the profile has loaded and for an id that matches nobody; the title then falls
  // back to a general one and the card is left out.
  const subject = profile && [profile.self, ...profile.contacts].find(one => one?.id === subjectId)

  const list = useReportList(subjectId)
  // Both are fetched again on show, since the person may have been edited or a report added on
  // another page.
  usePageShow(() => {
    list.reload()
    void reloadProfile()
  })
  // Looks only among the rows loaded so far, so callers must cope with undefined.
  const rowOf = (id: string) => list.rows.find(({ artifactId }) => artifactId === id)
  // A report opens by itself only if the unlock was awaited and its row is still in the list.
  const unlock = useReportUnlock({
    resolveReportType: artifactId => rowOf(artifactId)?.reportType ?? null,
    onOpened({ artifactId, isAwaited }) {
      const row = rowOf(artifactId)
      if (row && isAwaited) openReport(row)
    },
  })
  // unlock.busy doesn't tell which row is meant. The id is never cleared afterwards, so it counts
  // only together with busy.
  const [unlockingId, setUnlockingId] = useState('')

  const handleOpen = (row: ReportListRow) => {
    if (!row.locked) return openReport(row)
    // One unlock at a time; unlocked reports, handled above, still open meanwhile.
    if (unlock.busy) return
    setUnlockingId(row.artifactId)
    void unlock.start(row.artifactId)
  }

  // On one person's page the name is repeated only for the 'hepan' type.
  return (
    <PageShell
      header={
        <SecondaryPageHeader
          title={subject?.label ?? (subjectId ? '我的报告' : '所有报告')}
          onBack={backOrHome}
        />
      }
      bodyClassName="px-20 pt-20 pb-32"
      onBodyScrollToLower={list.handleEnd}
      overlay={
        <>
          <UnlockGuide unlock={unlock} />
          <ReportCardCashier cashier={unlock.cashier} />
        </>
      }
    >
      {subject && <SubjectCard subject={subject} />}
      <ReportList list={list}>
        {list.rows.map(row => (
          <ReportRow
            key={row.artifactId}
            report={row}
            showSubject={!subjectId || row.reportType === 'hepan'}
            isUnlocking={unlock.busy && row.artifactId === unlockingId}
            onOpen={() => handleOpen(row)}
          />
        ))}
      </ReportList>
    </PageShell>
  )
}

export default wrapPage(withLoginRequired(MyReportsPage, MY_REPORTS_PAGE_PATH))

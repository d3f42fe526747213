/*
 * Shows one report in either of two views. The hook supplies the report's state, ReportFrame calls
 * the child function with the data to show, and the chosen view is kept here, where both the
 * switch and the lite view's link can change it. A change of view or page scrolls to the top
 * before the browser paints, so a view doesn't open at the other's position.
 */
import { useLayoutEffect, useState } from 'react'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePage } from '@/pagestack/PageContext.ts'
import { scrollPageTo } from '@/pagestack/usePageScroll.ts'
import { ReportFrame } from '@/reports/frame/ReportFrame.tsx'
import { ReportLoading } from '@/reports/frame/ReportLoading.tsx'
import { MINGSHU_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { SharedReportView } from '@/shared/shareTexts.ts'
import { MingshuLiteReport } from '../lite/MingshuLiteReport.tsx'
import { MingshuProReport } from '../pro/MingshuProReport.tsx'
import { GenerateCountdown } from './GenerateCountdown.tsx'
import { MingshuViewSwitch } from './MingshuViewSwitch.tsx'
import { mingshuKind } from './mingshuKind.ts'
import { mingshuRequestFor } from './mingshuRequest.ts'
import { useMingshuReport } from './useMingshuReport.ts'

function MingshuReportPage() {
  const { key, query } = usePage()
  const report = useMingshuReport()
  const [view, setView] = useState<SharedReportView>('lite')

  // biome-ignore lint/correctness/useExhaustiveDependencies: each view is read from its beginning
  useLayoutEffect(() => scrollPageTo(0, key), [view, key])

  // Only the shown state has data. Until then the artifact id comes from the query, or is empty if
  // that has none.
  const data = report.state.kind === 'shown' ? report.state.data : null
  // Judged by the query and not by the report's state, so it is known while loading. Only a
  // request to generate gets the countdown.
  const isWritten = mingshuRequestFor(query).kind === 'generate'
  return (
    <ReportFrame
      kind={mingshuKind}
      report={report}
      artifactId={data?.artifactId ?? query.artifactId ?? ''}
      view={view}
      loading={
        isWritten ? (
          <ReportLoading text={mingshuKind.loadingText}>
            <GenerateCountdown />
          </ReportLoading>
        ) : undefined
      }
    >
      {shown => {
        // The label that comes with the report wins over the name in the query. An empty query
        // name becomes undefined, as the lite view's default name replaces nothing else.
        const subjectName = shown.subjectLabel ?? (query.name || undefined)
        return (
          <>
            <MingshuViewSwitch view={view} onChange={setView} />
            {view === 'lite' ? (
              <MingshuLiteReport report={shown} subjectName={subjectName} onOpenPro={() => setView('pro')} />
            ) : (
              <MingshuProReport report={shown} subjectName={subjectName} underSwitch />
            )}
          </>
        )
      }}
    </ReportFrame>
  )
}

export default wrapPage(withLoginRequired(MingshuReportPage, MINGSHU_PAGE_PATH))

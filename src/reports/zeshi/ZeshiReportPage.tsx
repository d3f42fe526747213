/*
 * Opens the report named by artifactId in the page's query and draws it in the shared frame. One
 * report object serves both the frame and the recast hook, so days that are found anew replace the
 * ones on show without leaving the page.
 */
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { ZESHI_PAGE_PATH } from '@/shared/pagePaths.ts'
import { ReportFrame } from '../frame/ReportFrame.tsx'
import { useReport } from '../frame/useReport.ts'
import { useZeshiRecast } from './recast/useZeshiRecast.ts'
import { widenZeshiWindow } from './widenZeshiWindow.ts'
import { ZeshiReport } from './ZeshiReport.tsx'
import { zeshiReportKind } from './zeshiReportKind.ts'

function ZeshiReportPage() {
  const query = usePageQuery()
  const { artifactId = '' } = query
  const report = useReport(zeshiReportKind, artifactId)
  const { fixBirth } = useZeshiRecast(report)
  // onFixBirth is passed only while the result has no birth, and onWiden only when it came out
  // empty; otherwise each is undefined.
  return (
    <ReportFrame kind={zeshiReportKind} report={report} artifactId={artifactId}>
      {({ rz, narrative, isRewriting }) => (
        <ZeshiReport
          rz={rz}
          narrative={narrative}
          narrativePending={isRewriting}
          onFixBirth={rz.hasBirth ? undefined : fixBirth}
          onWiden={rz.empty ? () => widenZeshiWindow(rz.evKey, query) : undefined}
        />
      )}
    </ReportFrame>
  )
}

export default wrapPage(withLoginRequired(ZeshiReportPage, ZESHI_PAGE_PATH))

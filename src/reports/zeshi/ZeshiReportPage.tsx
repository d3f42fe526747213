import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { ZESHI_PAGE_PATH } from '@/shared/pagePaths.ts'
import { ReportFrame } from '../frame/ReportFrame.tsx'
import { useReport } from '../frame/useReport.ts'
import { ZeshiReport } from './ZeshiReport.tsx'
import { zeshiReportKind } from './zeshiReportKind.ts'

function ZeshiReportPage() {
  const { artifactId = '' } = usePageQuery()
  const report = useReport(zeshiReportKind, artifactId)
  return (
    <ReportFrame kind={zeshiReportKind} report={report} artifactId={artifactId}>
      {({ rz, narrative, isRewriting }) => (
        <ZeshiReport
          rz={rz}
          narrative={narrative}
          narrativePending={isRewriting}
          onFixBirth={rz.hasBirth ? undefined : () => {}}
          onWiden={rz.empty ? () => {} : undefined}
        />
      )}
    </ReportFrame>
  )
}

export default wrapPage(withLoginRequired(ZeshiReportPage, ZESHI_PAGE_PATH))

import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { ReportFrame } from '@/reports/frame/ReportFrame.tsx'
import { ReportLoading } from '@/reports/frame/ReportLoading.tsx'
import { MINGSHU_PAGE_PATH } from '@/shared/pagePaths.ts'
import { MingshuLiteReport } from '../lite/MingshuLiteReport.tsx'
import { GenerateCountdown } from './GenerateCountdown.tsx'
import { mingshuKind } from './mingshuKind.ts'
import { mingshuRequestFor } from './mingshuRequest.ts'
import { useMingshuReport } from './useMingshuReport.ts'

function MingshuReportPage() {
  const query = usePageQuery()
  const report = useMingshuReport()
  const data = report.state.kind === 'shown' ? report.state.data : null
  const isWritten = mingshuRequestFor(query).kind === 'generate'
  return (
    <ReportFrame
      kind={mingshuKind}
      report={report}
      artifactId={data?.artifactId ?? query.artifactId ?? ''}
      view="lite"
      loading={
        isWritten ? (
          <ReportLoading text={mingshuKind.loadingText}>
            <GenerateCountdown />
          </ReportLoading>
        ) : undefined
      }
    >
      {shown => (
        <MingshuLiteReport report={shown} subjectName={shown.subjectLabel ?? (query.name || undefined)} />
      )}
    </ReportFrame>
  )
}

export default wrapPage(withLoginRequired(MingshuReportPage, MINGSHU_PAGE_PATH))

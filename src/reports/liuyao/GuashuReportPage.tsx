/*
 * Shows the report whose artifactId stands in the page's query. useReport and ReportFrame get the
 * same kind, and the frame's child function turns the report's data into a GuashuReport.
 */
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { GUASHU_PAGE_PATH } from '@/shared/pagePaths.ts'
import { ReportFrame } from '../frame/ReportFrame.tsx'
import { useReport } from '../frame/useReport.ts'
import { GuashuReport } from './GuashuReport.tsx'
import { guashuReportKind } from './guashuReportKind.ts'

function GuashuReportPage() {
  // Without an id in the query both calls below still get a string.
  const { artifactId = '' } = usePageQuery()
  const report = useReport(guashuReportKind, artifactId)
  return (
    <ReportFrame kind={guashuReportKind} report={report} artifactId={artifactId}>
      {data => <GuashuReport data={data} />}
    </ReportFrame>
  )
}

export default wrapPage(withLoginRequired(GuashuReportPage, GUASHU_PAGE_PATH))

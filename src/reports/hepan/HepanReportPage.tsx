/*
 * Takes the artifact id from the page's query, loads that report through hepanReportKind and lets
 * ReportFrame hand the parsed data to HepanReport. The first person is shown as 我 instead of by
 * name.
 */
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { HEPAN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { ReportFrame } from '../frame/ReportFrame.tsx'
import { useReport } from '../frame/useReport.ts'
import { HepanReport } from './HepanReport.tsx'
import { hepanReportKind } from './hepanReportKind.ts'

function HepanReportPage() {
  // A missing parameter becomes an empty string, so the hook and the frame both get a string.
  const { artifactId = '' } = usePageQuery()
  const report = useReport(hepanReportKind, artifactId)
  return (
    <ReportFrame kind={hepanReportKind} report={report} artifactId={artifactId}>
      {data => <HepanReport report={data} aLabel="我" />}
    </ReportFrame>
  )
}

export default wrapPage(withLoginRequired(HepanReportPage, HEPAN_PAGE_PATH))

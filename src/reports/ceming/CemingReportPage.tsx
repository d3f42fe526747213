/*
 * Opens the report whose artifact id stands in the page query and draws it inside the shared
 * frame, behind a login. The frame calls the child function once there is data to show, so neither
 * the report nor its poster bar appears during loading, a notice or a lock.
 */
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { posterPersona } from '@/shared/charts/posterPersonas.ts'
import { findTrigram } from '@/shared/charts/trigramSymbols.ts'
import { CEMING_PAGE_PATH } from '@/shared/pagePaths.ts'
import { ReportFrame } from '../frame/ReportFrame.tsx'
import { useReport } from '../frame/useReport.ts'
import { CemingReport } from './CemingReport.tsx'
import type { CemingReportData } from './CemingReportData.ts'
import { CemingShareBar } from './CemingShareBar.tsx'
import { cemingReportKind } from './cemingReportKind.ts'

function CemingReportPage() {
  const { artifactId = '' } = usePageQuery()
  const report = useReport(cemingReportKind, artifactId)
  return (
    <ReportFrame kind={cemingReportKind} report={report} artifactId={artifactId}>
      {data => <ReportWithPoster data={data} />}
    </ReportFrame>
  )
}

/** There is a poster for each trigram and gender. */
function ReportWithPoster({ data }: { data: CemingReportData }) {
  // The gender may be null, and the trigram is free text from the report. Without a persona the
  // report is still drawn and the bar alone is left out.
  const persona = posterPersona(findTrigram(data.benKey), data.gender)
  return (
    <>
      <CemingReport data={data} />
      {persona && <CemingShareBar report={data} persona={persona} />}
    </>
  )
}

export default wrapPage(withLoginRequired(CemingReportPage, CEMING_PAGE_PATH))

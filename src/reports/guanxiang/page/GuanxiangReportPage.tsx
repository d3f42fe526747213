/*
 * Shows one report inside the common report frame, after the login check. The hook delivers the
 * report and its photos separately, so the page can draw the text while the photos are still on
 * their way. Photos are null until known, and a photo address derived from them is then null as
 * well; undefined means that they are known and none fits. The form of the data decides which of
 * the two report views is used.
 */
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { ReportFrame } from '@/reports/frame/ReportFrame.tsx'
import { GUANXIANG_PAGE_PATH } from '@/shared/pagePaths.ts'
import { guanxiangBranchTitle } from '@/shared/reports/reportTypes.ts'
import { lockedReportPhoto, photoForPalmRole, photoForVariant } from '../data/reportPhotos.ts'
import { PhotoBox } from '../photo/PhotoBox.tsx'
import { GuanxiangReport } from '../sections/GuanxiangReport.tsx'
import { GuanxiangReportView } from '../structured/GuanxiangReportView.tsx'
import { type GuanxiangReportData, guanxiangReportKind } from './guanxiangReportKind.ts'
import { type ReportPhotos, useGuanxiangReport } from './useGuanxiangReport.ts'

function GuanxiangReportPage() {
  const query = usePageQuery()
  const { report, photos } = useGuanxiangReport(query)
  const { state } = report
  // Null while the photos are loading, which still draws the box above the lock; undefined, once
  // no photo is found, removes it.
  const lockedPhoto = photos && lockedReportPhoto(photos)
  return (
    <ReportFrame
      kind={guanxiangReportKind}
      report={report}
      artifactId={query.artifactId ?? ''}
      name={state.kind === 'shown' ? reportName(state.data) : undefined}
      aboveLock={
        lockedPhoto !== undefined && (
          <div className="mx-auto -mb-44 w-full max-w-440 px-64 pt-20">
            <PhotoBox photoUrl={lockedPhoto} alt="观相照片" />
          </div>
        )
      }
    >
      {data => <GuanxiangContent data={data} photos={photos} />}
    </ReportFrame>
  )
}

/**
 * Titled texts bring their own title; a structured report is named after its variant.
 */
const reportName = ({ form, report }: GuanxiangReportData) =>
  form === 'sections' ? report.title : guanxiangBranchTitle(report.variant)

function GuanxiangContent({ data, photos }: { data: GuanxiangReportData; photos: ReportPhotos }) {
  const { variant } = data.report
  const photoUrl = photos && photoForVariant(photos, variant)
  if (data.form === 'sections') return <GuanxiangReport report={data.report} photoUrl={photoUrl} />
  const { anchorPalmRole } = data.report
  // The hand matters only for a palm whose anchors name one. Otherwise the photo chosen for the
  // variant will do, and while photos are unknown its address stays null.
  if (!photos || variant === 'face' || !anchorPalmRole) {
    return <GuanxiangReportView report={data.report} photoUrl={photoUrl} />
  }
  // If the anchors belong to the right hand and only a left photo exists, that photo is shown with
  // roleMatched false, so that the view can keep the marks off it.
  const { url, roleMatched } = photoForPalmRole(photos, anchorPalmRole)
  return <GuanxiangReportView report={data.report} photoUrl={url} photoAnchorsSafe={roleMatched} />
}

export default wrapPage(withLoginRequired(GuanxiangReportPage, GUANXIANG_PAGE_PATH))

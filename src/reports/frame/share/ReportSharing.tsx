/*
 * Joins the floating buttons and the share sheet to one `useReportShare`, which keeps the sheet's
 * state, makes the link and fetches the PDF. The buttons open the sheet or start the download, and
 * the sheet copies the link or closes itself through the same object.
 */
import { useMemo } from 'react'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import type { SharedReportView } from '@/shared/shareTexts.ts'
import type { ReportRef } from '../ask/ReportRef.ts'
import type { ReportKind, ReportSharingKind } from '../ReportKind.ts'
import { ReportFloatingActions } from './ReportFloatingActions.tsx'
import { ReportShareSheet } from './ReportShareSheet.tsx'
import { useReportShare } from './useReportShare.ts'

interface ReportSharingProps<Data> {
  kind: ReportKind<Data>
  sharing: ReportSharingKind<Data>
  /** Null while no report is shown: then there is nothing to tap. */
  data: Data | null
  ask: { report: ReportRef; onNavigateToChat: () => void }
  view?: SharedReportView
}

export function ReportSharing<Data>({ kind, sharing, data, ask, view }: ReportSharingProps<Data>) {
  const query = usePageQuery()
  const { canvasId, coverModel, hasPdf } = sharing
  // The cover model is memoised because `useReportCover` clears its picture and draws again
  // whenever it gets a new object.
  const share = useReportShare({
    skill: kind.skillId,
    artifactId: ask.report.artifactId,
    view,
    coverModel: useMemo(() => (data === null ? null : coverModel(data, query)), [data, query, coverModel]),
    canvasId,
  })
  // The sheet stays mounted without data and follows `sheetVisible`. A download needs a kind with
  // a PDF, a report that can be shared and a view other than lite.
  return (
    <>
      {data !== null && (
        <ReportFloatingActions
          ask={ask}
          share={{
            canShare: share.canShare,
            onShare: share.openSheet,
            onDownload: share.downloadPdf,
            showDownload: Boolean(hasPdf) && share.canShare && view !== 'lite',
          }}
          bottomOffsets={kind.bottomOffsets}
        />
      )}
      <ReportShareSheet
        visible={share.sheetVisible}
        onClose={share.closeSheet}
        onCopyLink={() => void share.copyLink()}
        isMakingLink={share.isMakingLink}
      />
    </>
  )
}

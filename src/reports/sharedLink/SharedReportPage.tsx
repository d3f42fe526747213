import { backOrHome } from '@/navigation/backOrHome.ts'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { sharedReportTokenParam, sharedReportViewParam } from '@/shared/shareTexts.ts'
import { ReportBackButton } from '../kit/ReportBackButton.tsx'
import { SharedReportDrawing } from './SharedReportDrawing.tsx'
import { SharedReportNotice } from './SharedReportNotice.tsx'
import { SharedReportPreview } from './SharedReportPreview.tsx'
import { SharedReportParagraphs } from './SharedReportTexts.tsx'
import { useSharedReport } from './useSharedReport.ts'

/** What a friend sees who opens the link to a report. */
function SharedReportPage() {
  const query = usePageQuery()
  const shareToken = sharedReportTokenParam(query)
  const view = sharedReportViewParam(query)
  const { state, retry } = useSharedReport(shareToken, view)
  return (
    <>
      <ReportBackButton onBack={backOrHome} />
      <div className="tv-report-surface">
        {state.kind === 'loading' && (
          <p className="flex min-h-dvh-safe items-center justify-center font-brush text-18 text-ink-soft">
            正在展开…
          </p>
        )}
        {state.kind === 'expired' && (
          <SharedReportNotice title="分享链接已失效" note="这份分享可能已过期或被收回。" />
        )}
        {state.kind === 'failed' && (
          <SharedReportNotice
            title="暂时无法打开"
            note="请稍后重试,或向分享者再要一次链接。"
            onRetry={retry}
          />
        )}
        {state.kind === 'preview' && (
          <SharedReportPreview shared={state.shared} shareToken={shareToken} view={view} />
        )}
        {state.kind === 'full' &&
          (state.drawing ? (
            <SharedReportDrawing skill={state.shared.skill}>{state.drawing}</SharedReportDrawing>
          ) : (
            <SharedReportParagraphs shared={state.shared} />
          ))}
      </div>
    </>
  )
}

export default wrapPage(SharedReportPage)

import type { ReactNode } from 'react'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { SKILL_REPORT_TITLES } from '@/shared/reports/reportTypes.ts'
import type { SharedReportView } from '@/shared/shareTexts.ts'
import { ReportBackButton } from '../kit/ReportBackButton.tsx'
import { leaveReport, quoteReportInChat } from './ask/leaveReport.ts'
import { ReportAskButton } from './ask/ReportAskButton.tsx'
import { returnToChat } from './ask/returnToChat.ts'
import { LockedReportGate } from './locked/LockedReportGate.tsx'
import type { ReportKind } from './ReportKind.ts'
import { ReportLoading } from './ReportLoading.tsx'
import { ReportNotice } from './ReportNotice.tsx'
import { ReportSharing } from './share/ReportSharing.tsx'
import type { OpenReport } from './useReport.ts'

interface ReportFrameProps<Data> {
  kind: ReportKind<Data>
  report: OpenReport<Data>
  /** Empty for a report that the server doesn't keep: it can't be shared or saved. */
  artifactId: string
  /** Where it isn't the title of its kind. */
  name?: string
  /** Which of its two views is open. A shared link opens the same; only the professional one can be saved. */
  view?: SharedReportView
  /** In place of the usual sign. */
  loading?: ReactNode
  aboveLock?: ReactNode
  /** The report, with whatever else stands on the page only while it is shown. */
  children: (data: Data) => ReactNode
}

/** The page around every kind of report: its states, the way back to the chat, questions, sharing. */
export function ReportFrame<Data>({
  kind,
  report: { state, reload },
  artifactId,
  name = SKILL_REPORT_TITLES[kind.skillId],
  view,
  loading,
  aboveLock,
  children,
}: ReportFrameProps<Data>) {
  const { conversationId } = usePageQuery()
  const reportRef = { skillId: kind.skillId, artifactId, name }

  function handleBack() {
    if (!kind.isApartFromChat) quoteReportInChat(reportRef)
    leaveReport(artifactId, conversationId)
  }

  const ask = { report: reportRef, onNavigateToChat: () => returnToChat({ conversationId }) }
  const isShown = state.kind === 'shown'
  return (
    <>
      <ReportBackButton onBack={handleBack} />
      <div className="tv-report-surface">
        {state.kind === 'loading' && (loading ?? <ReportLoading text={kind.loadingText} />)}
        {state.kind === 'notice' && (
          <ReportNotice {...state} offersChat={kind.offersChat} onRetry={reload} onBack={handleBack} />
        )}
        {state.kind === 'locked' && (
          <div className="flex min-h-dvh-safe flex-col bg-paper">
            {aboveLock}
            <LockedReportGate info={state.info} onUnlocked={reload} />
          </div>
        )}
        {isShown && children(state.data)}
      </div>
      {kind.sharing && (
        <ReportSharing
          kind={kind}
          sharing={kind.sharing}
          data={isShown ? state.data : null}
          ask={ask}
          view={view}
        />
      )}
      {!kind.sharing && isShown && <ReportAskButton {...ask} bottomOffset={kind.bottomOffsets?.ask} />}
    </>
  )
}

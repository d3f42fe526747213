/*
 * Lists the user's reports page by page so that one can be quoted in the chat. The query's pages
 * are flattened into rows on each render, and both the selected report and the view to show are
 * derived from them. Scrolling near the end, or a list too short to scroll, asks for the next
 * page. Locked rows go through the unlock flow, whose guide and cashier are drawn beside the
 * sheet. Confirming puts the quote into the chat store for the shown conversation and closes the
 * layer.
 */
import { type UIEvent, useEffect, useRef, useState } from 'react'
import { artifactReportQuote } from '@/chat/engine/quotes/buildQuote.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { ReportCardCashier } from '@/commerce/reportCards/ReportCardCashier.tsx'
import { UnlockGuide } from '@/commerce/reportCards/UnlockGuide.tsx'
import { useReportUnlock } from '@/commerce/reportCards/useReportUnlock.ts'
import { openReport } from '@/navigation/openReport.ts'
import { buildReportListItems, type ReportListRow } from '@/shared/reports/reportListItems.ts'
import { reportListViewState } from '@/shared/reports/reportListViewState.ts'
import { endlessList } from '@/state/hooks/endlessList.ts'
import { useMyReportsInfinite } from '@/state/hooks/reportHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { contentFitsViewport } from '@/ui/frame/PageShell.tsx'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { shownConversationId } from '../controller/sending/composerViews.ts'
import type { ChatLayerProps } from './ChatLayerProps.ts'
import { SelectReportRow } from './SelectReportRow.tsx'

/**
 * Also the limit for the closing line: with 10 reports in total nothing is said at the end of the
 * list, with 11 the user is told that there are no older ones.
 */
const SELECT_REPORT_PAGE_SIZE = 10
/**
 * With a content height of 1000 and a viewport of 600, the next page is asked for from a scrollTop
 * of 352 on, where 48 px are left.
 */
const END_DISTANCE_PX = 48

/** The user picks a report to talk about; on the way they can read or unlock one. */
export default function SelectReportSheet({ layer, controller }: ChatLayerProps<'reports'>) {
  const isOpen = layer !== null
  const { closeLayer } = controller.messageActions
  const query = useMyReportsInfinite(SELECT_REPORT_PAGE_SIZE, isOpen)
  const pages = query.data?.pages ?? []
  const reports = buildReportListItems(pages.flatMap(({ items }) => items))
  // Both counts are read from the first page, and are 0 until it has arrived.
  const { total = 0, lockedCount = 0 } = pages[0] ?? {}
  const { handleEnd, footer, loadMore } = endlessList(query)
  const scroller = useRef<HTMLDivElement>(null)
  // Has no dependency list on purpose: it must look again after each render, because a newly
  // loaded page may still leave the list too short to scroll. The check for 'more' stops it from
  // asking while a page is loading, after a failure or at the end.
  useEffect(() => {
    // Where all rows fit on the screen, nobody can scroll for more.
    if (footer === 'more' && contentFitsViewport(scroller.current)) handleEnd()
  })
  const view = reportListViewState({
    isLoading: query.isPending,
    isError: query.isError,
    hasLoadedData: pages.length > 0,
    total,
  })

  // The choice is stored with the layer it was made in. Opening the sheet again with a new layer
  // object makes the old choice read as empty, without an effect to clear it.
  const [selection, setSelection] = useState({ layer, artifactId: '' })
  const selectedId = selection.layer === layer ? selection.artifactId : ''
  // Looked up afresh in the current rows, so a report that is gone or locked after a reload is no
  // longer selected and the quote button turns off. The rows compare themselves with this object,
  // which works because both come from the same array of the same render.
  const selected = reports.find(({ artifactId, locked }) => artifactId === selectedId && !locked)

  // Isn't cleared when an unlock ends; it means something only together with unlock.busy, which is
  // how the rows read it.
  const [unlockingId, setUnlockingId] = useState('')
  const unlock = useReportUnlock({
    // Answers from the rows already loaded, and gives null for an id that isn't among them.
    resolveReportType: id => reports.find(({ artifactId }) => artifactId === id)?.reportType ?? null,
    // The row loses its lock; what to do with the report is still the user's choice.
    onOpened() {},
  })

  // One unlock runs at a time. Without the early return, a tap on another locked row would move
  // the pulsing label there while the first report is still being unlocked.
  function startUnlock({ artifactId }: ReportListRow) {
    if (unlock.busy) return
    setUnlockingId(artifactId)
    void unlock.start(artifactId)
  }

  // Reads the conversation at the moment of the tap, so the quote goes to the one shown then.
  // Without a selected report or a quote it returns early and the sheet stays open.
  function quoteSelected() {
    const quote = selected && quoteOf(selected)
    if (!quote) return
    const conversationId = shownConversationId(controller.useChatPage.getState())
    useChatStore.getState().setPendingQuote(quote, conversationId)
    closeLayer()
  }

  function handleScroll({ currentTarget: { scrollHeight, scrollTop, clientHeight } }: UIEvent<HTMLElement>) {
    if (scrollHeight - scrollTop - clientHeight <= END_DISTANCE_PX) handleEnd()
  }

  return (
    <>
      <BottomSheet
        visible={isOpen}
        onClose={closeLayer}
        dragToClose={false}
        className="flex h-[calc(100%-32px)] flex-col overflow-hidden!"
        testIdPrefix="select-report"
      >
        <div className="flex shrink-0 items-baseline justify-between gap-12 px-20 pt-20 pb-12">
          <h2 className="font-brush text-22 text-ink">选择报告</h2>
          {view === 'list' && (
            <span className="font-ui text-12 text-ink-faint">
              共 {total} 份{lockedCount > 0 && ` · ${lockedCount} 份待解锁`}
            </span>
          )}
        </div>
        <div
          ref={scroller}
          className="min-h-0 flex-1 overflow-y-auto overscroll-contain px-20 font-body text-14 text-ink-faint"
          onScroll={handleScroll}
          {...testIdProps('select-report.scroll')}
        >
          {view === 'loading' && (
            <p className="animate-mask-in pt-96 text-center [animation-delay:300ms]">报告加载中…</p>
          )}
          {view === 'error' && (
            <div className="pt-96 text-center leading-[1.9]">
              <p>报告加载失败</p>
              <button
                type="button"
                className="tap-area relative cursor-pointer text-cinnabar"
                onClick={() => void query.refetch()}
              >
                点击重试
              </button>
            </div>
          )}
          {view === 'empty' && <NoReports onAsk={closeLayer} />}
          {view === 'list' && (
            <>
              {reports.map(report => (
                <SelectReportRow
                  key={report.artifactId}
                  report={report}
                  isSelected={report === selected}
                  isUnlocking={unlock.busy && report.artifactId === unlockingId}
                  onSelect={() =>
                    setSelection({ layer, artifactId: report === selected ? '' : report.artifactId })
                  }
                  onOpen={() => openReport(report)}
                  onUnlock={() => startUnlock(report)}
                />
              ))}
              <div className="flex min-h-48 items-center justify-center text-12">
                {footer === 'failed' && (
                  <button
                    type="button"
                    className="tap-area relative cursor-pointer text-cinnabar"
                    onClick={loadMore}
                  >
                    加载失败 · 点击重试
                  </button>
                )}
                {footer === 'loading' && '正在取更早的报告…'}
                {footer === 'end' && total > SELECT_REPORT_PAGE_SIZE && '已无更早的报告'}
              </div>
            </>
          )}
        </div>
        {view === 'list' && (
          <div className="flex shrink-0 gap-12 border-hair border-t px-20 pt-12 pb-[calc(12px+env(safe-area-inset-bottom,0px))]">
            <Button
              variant="secondary"
              className="flex-1"
              onClick={closeLayer}
              data-testid="select-report.close-cta"
            >
              取消
            </Button>
            <Button
              variant="primary"
              className="flex-[2]"
              disabled={!selected}
              onClick={quoteSelected}
              data-testid="select-report.cta"
            >
              引用该报告
            </Button>
          </div>
        )}
      </BottomSheet>
      <UnlockGuide unlock={unlock} />
      <ReportCardCashier cashier={unlock.cashier} />
    </>
  )
}

/** Two people may have more than one match report: the second name tells them apart. */
function quoteOf({ skillName: skillId, artifactId, title, reportType, subjectName }: ReportListRow) {
  // A hepan report titled T with the subject name P is quoted as "T · P". Other types, and a
  // missing or blank name, give the title alone.
  const person = reportType === 'hepan' && subjectName?.trim()
  return artifactReportQuote({ skillId, artifactId, name: person ? `${title} · ${person}` : title })
}

/**
 * The button only closes the sheet, which brings the user back to the chat where reports are made.
 */
const NoReports = ({ onAsk }: { onAsk: () => void }) => (
  <div className="flex flex-col items-center pt-48 text-center leading-[1.9]">
    <p aria-hidden className="mb-16 font-brush text-72 text-ink leading-none opacity-10">
      候
    </p>
    <p className="text-16 text-ink">这里还没有报告</p>
    <p className="mt-8 mb-24 max-w-280 text-pretty text-justify">
      在聊天里请岑老师解字、解象、解名、合盘或择时，每做完一件，老师都会整理出一份正式报告，存到这里。
    </p>
    <Button variant="primary" onClick={onAsk} data-testid="select-report.empty-cta">
      去聊天里问一问
    </Button>
  </div>
)

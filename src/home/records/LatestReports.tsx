/*
 * Shows the newest reports as three tiles at most and decides what a tap on each does: a locked
 * one is unlocked in place, an unlocked one is opened. The preview data is turned into rows first,
 * and the loading, failed, empty and partly filled states are all told from the data and those
 * rows. The unlocking hook supplies both the mark on the busy tile and an overlay drawn beside the
 * grid.
 */
import { openReport } from '@/navigation/openReport.ts'
import { replaceToPagePath } from '@/navigation/replaceRoute.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { ASK_PAGE_PATH, MY_REPORTS_PAGE_PATH } from '@/shared/pagePaths.ts'
import { buildReportListItems } from '@/shared/reports/reportListItems.ts'
import { useMyReportsPreview } from '@/state/hooks/reportHooks.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { SectionHeader } from '../SectionHeader.tsx'
import { LoadFailure } from './LoadFailure.tsx'
import { PlaceholderTiles } from './PlaceholderTiles.tsx'
import { ReportTile } from './ReportTile.tsx'
import { useReportUnlocking } from './useReportUnlocking.tsx'

/**
 * The size of the request, the number of placeholders and the cut of the rows. The three grid
 * columns and the fixed column of AskTile depend on it.
 */
const LATEST_REPORT_COUNT = 3

export function LatestReports() {
  const { data, isPending, refetch } = useMyReportsPreview(LATEST_REPORT_COUNT)
  // The overlay has to be rendered for a tap to have any effect: the component in it starts the
  // unlocking once it is mounted. While nothing is being unlocked the id is undefined, so no tile
  // is marked.
  const { unlock, unlockingId, overlay } = useReportUnlocking()
  const rows = buildReportListItems(data?.items ?? [])

  // Without the check for data, loading and failure would pass for an empty list, as they have no
  // rows either. The return has to stay below the hooks, which React needs in the same order on
  // each render.
  if (data && rows.length === 0) return <ReportsGuideCard />
  // With one report the second column stays empty and AskTile stands in the third; with three
  // there is no AskTile.
  return (
    <section {...testIdProps('home.reports')}>
      <SectionHeader
        title="最新报告"
        rightText="更多"
        onRight={() => routeNavigator.push(MY_REPORTS_PAGE_PATH)}
        tid="home.reports.head"
      />
      <div className="grid min-h-136 grid-cols-3 gap-12">
        {isPending && <PlaceholderTiles count={LATEST_REPORT_COUNT} />}
        {rows.slice(0, LATEST_REPORT_COUNT).map(row => (
          <ReportTile
            key={row.artifactId}
            row={row}
            isUnlocking={row.artifactId === unlockingId}
            onClick={() => (row.locked ? unlock(row) : openReport(row))}
          />
        ))}
        {data && rows.length < LATEST_REPORT_COUNT && <AskTile />}
        {!data && !isPending && (
          <LoadFailure text="报告没能加载出来" onRetry={refetch} tid="home.reports.retry" />
        )}
      </div>
      {overlay}
    </section>
  )
}

const goAsk = () => replaceToPagePath(ASK_PAGE_PATH)

/**
 * Has the same test id as the section with the tiles, so home.reports is found in either state.
 */
const ReportsGuideCard = () => (
  <section {...testIdProps('home.reports')}>
    <button
      type="button"
      className="flex h-122 w-full flex-col items-center justify-center gap-8 tv-glass-card rounded-12 font-keben text-ink leading-[1.4] opacity-72 active:opacity-50"
      onClick={goAsk}
      {...testIdProps('home.reports.guide')}
    >
      <span className="font-semibold text-13">问一事，得一份报告</span>
      <span className="text-10 text-ink-warm-60">问过的事都为你存进档案</span>
      <span className="mt-4 flex items-center gap-2 font-semibold text-11 text-ochre">
        去问事
        <Icon name="chevron-right" color="ochre" size={11} />
      </span>
    </button>
  </section>
)

const AskTile = () => (
  <button
    type="button"
    className="col-start-3 flex flex-col items-center justify-center gap-6 tv-glass-card rounded-12 font-keben text-10 text-ink opacity-72 active:opacity-50"
    onClick={goAsk}
    {...testIdProps('home.reports.ask')}
  >
    <Icon name="plus" color="ink-soft" size={15} />
    去问事
  </button>
)

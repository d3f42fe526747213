/*
 * Lists the reports unlocked with a card, under tabs that narrow the list by kind. The loaded
 * pages are flattened, turned into rows and filtered on the client, so a tab changes how much is
 * loaded, not what is asked for. More pages come in two ways: the reader scrolls to the bottom, or
 * an effect keeps loading while the chosen tab has too few rows. Both rest on the footer state
 * that endlessList derives from the same query.
 */
import { useEffect, useState } from 'react'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { openReport } from '@/navigation/openReport.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageVisible } from '@/pagestack/usePageShow.ts'
import { REPORT_CARD_USAGE_PAGE_PATH } from '@/shared/pagePaths.ts'
import { endlessList } from '@/state/hooks/endlessList.ts'
import { useReportCardUsages } from '@/state/hooks/reportCardHooks.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { UnderlineTabs } from '@/ui/frame/UnderlineTabs.tsx'
import { Icon } from '@/ui/Icon.tsx'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'
import { ListFooter } from '@/ui/ListFooter.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { filterUsageRows, USAGE_TABS, type UsageRow, type UsageTab, usageRows } from './usageRows.ts'

/** More than a screen holds: from there on the reader's scrolling asks for the next ones. */
const ROWS_OF_A_KIND = 30

/** The reports that were unlocked with a card. */
export function ReportCardUsagePage() {
  const usages = useReportCardUsages()
  const { footer, loadMore, handleEnd } = endlessList(usages)
  const [tab, setTab] = useState<UsageTab>('all')
  // Undefined until the first page is there, and rows with it. The tabs and the list wait for
  // that, while LoadState speaks for the query.
  const items = usages.data?.pages.flatMap(page => page.items)
  const rows = items && filterUsageRows(usageRows(items), tab)

  // Reports of this kind may come later in the list. Whoever reads one of them meanwhile needs the line for it.
  const isVisible = usePageVisible()
  // Under "all" a single row ends the search. Another tab may find few matches in a page: with 12
  // rows and footer "more" the search goes on, at 30 it stops, and any other footer state stops it
  // whatever the count.
  const wantedRows = tab === 'all' ? 1 : ROWS_OF_A_KIND
  const isSearching = isVisible && rows && rows.length < wantedRows && footer === 'more'
  // Has no dependency list on purpose of the search: a page without a matching row leaves
  // isSearching true, and only a check after each render then asks for the next page.
  useEffect(() => {
    if (isSearching) loadMore()
  })

  // Zero rows mean an empty history only once the footer says "end". Before that the matches may
  // still be to come, so the footer is drawn instead of the empty text.
  return (
    <PageShell
      header={<SecondaryPageHeader title="使用记录" onBack={backOrHome} />}
      bodyClassName="px-20 pb-32"
      onBodyScrollToLower={handleEnd}
    >
      <LoadState of={[usages]} loadingText="加载中…" failureText="加载失败" />
      {rows && (
        <>
          <UnderlineTabs options={USAGE_TABS} value={tab} onChange={setTab} tid="report-cards.usage-tab" />
          {rows.length === 0 && footer === 'end' ? (
            <p
              className="py-80 text-center font-body text-14 text-ink-soft"
              {...testIdProps('report-cards.usage-empty')}
            >
              还没有解锁记录
            </p>
          ) : (
            <>
              {rows.map(row => (
                <UsageLine key={row.artifactId} row={row} />
              ))}
              <ListFooter footer={footer} loadMore={loadMore} />
            </>
          )}
          <p className="text-balance text-center font-body text-12 text-ink-soft">
            已解锁的报告可随时再看，不随卡过期或退订回锁
          </p>
        </>
      )}
    </PageShell>
  )
}

/**
 * The min-w-0 on the middle column lets it shrink below the width of its text; without it a long
 * report name would push the chevron out instead of being truncated.
 */
const UsageLine = ({ row }: { row: UsageRow }) => (
  <button
    type="button"
    className="flex w-full items-center gap-8 border-hair-soft border-b py-16 text-left"
    onClick={() => openReport(row)}
    {...testIdProps('report-cards.usage-row')}
  >
    <Icon name={REPORT_TYPE_ICON[row.reportType]} size={22} color="ink-soft" />
    {/* Where the name needs the whole line, the date goes below. */}
    <span className="flex min-w-0 flex-1 flex-wrap items-baseline justify-between gap-x-8">
      <span className="max-w-full truncate font-body text-15 text-ink">{row.reportName}</span>
      <span className="font-ui text-12 text-ink-soft tabular-nums">解锁于 {row.unlockedText}</span>
    </span>
    <Icon name="chevron-right" size={12} color="ink-faint" />
  </button>
)

export default wrapPage(withLoginRequired(ReportCardUsagePage, REPORT_CARD_USAGE_PAGE_PATH))

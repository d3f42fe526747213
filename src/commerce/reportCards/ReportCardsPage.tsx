/*
 * Shows how many unused report cards the user holds, with a row for each listed type and ways to
 * the buying, detail and usage pages. The inventory query feeds CardOverview, which takes its
 * totals from the raw stock and its rows from inventoryRows. CardRow then draws one row, and the
 * row's empty flag decides both its look and where a tap leads. Nothing here changes the
 * inventory; the page only reads it and navigates.
 */
import type { ReportCardStock } from '@/api/commerce/parseReportCardInventory.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import {
  REPORT_CARD_BUY_PAGE_PATH,
  REPORT_CARD_DETAIL_PAGE_PATH,
  REPORT_CARD_USAGE_PAGE_PATH,
  REPORT_CARDS_PAGE_PATH,
} from '@/shared/pagePaths.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { Icon } from '@/ui/Icon.tsx'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'
import { LoadState } from '@/ui/LoadState.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { cardTypeCount, type InventoryRow, inventoryRows, totalCardCount } from './inventoryRows.ts'
import { ReportCardStack } from './ReportCardStack.tsx'
import { ReportCardTile } from './ReportCardTile.tsx'
import { INVENTORY_LOAD_TEXTS, useReportCardInventory } from './useReportCardInventory.ts'

export function ReportCardsPage() {
  const inventory = useReportCardInventory()
  // The overview hangs on the data alone and LoadState on the query, so neither has to know what
  // the other draws.
  return (
    <PageShell
      header={<SecondaryPageHeader title="我的报告卡" onBack={backOrHome} />}
      bodyClassName="px-20 pt-20 pb-32"
    >
      <LoadState of={[inventory]} {...INVENTORY_LOAD_TEXTS} />
      {inventory.data && <CardOverview types={inventory.data} />}
    </PageShell>
  )
}

/**
 * The totals cover the whole stock, the rows only the listed types, so the two needn't agree. A
 * user with nothing but two "guanxiang" cards reads 2 cards of 1 type above five empty rows.
 */
function CardOverview({ types }: { types: readonly ReportCardStock[] }) {
  // The report type can serve as the key because inventoryRows gives one row per listed type.
  // Types without stock are among them, so the list keeps its length and order when cards are
  // spent.
  return (
    <div {...testIdProps('report-cards.overview')}>
      <div className="flex items-center justify-between">
        <h2 className="font-body text-17 text-ink">
          未使用
          <span className="ml-8 font-ui text-12 text-ink-soft tabular-nums">
            共 {totalCardCount(types)} 张 · {cardTypeCount(types)} 类
          </span>
        </h2>
        <button
          type="button"
          className="tv-button-capsule tap-area relative h-32 rounded-btn px-14 font-body text-13"
          onClick={() => routeNavigator.push(REPORT_CARD_BUY_PAGE_PATH)}
          {...testIdProps('report-cards.buy-entry')}
        >
          去购买 ›
        </button>
      </div>
      <div className="mt-16 flex flex-col gap-14">
        {inventoryRows(types).map(row => (
          <CardRow key={row.reportType} row={row} />
        ))}
      </div>
      <button
        type="button"
        className="mx-auto mt-24 flex items-center gap-4 px-12 py-10 font-body text-14 text-ink-soft"
        onClick={() => routeNavigator.push(REPORT_CARD_USAGE_PAGE_PATH)}
        {...testIdProps('report-cards.usage-entry')}
      >
        使用记录
        <Icon name="chevron-right" size={14} color="ink-faint" />
      </button>
    </div>
  )
}

/**
 * Draws one type of card from values that inventoryRows has already worked out; quantity, expiry
 * text and layers aren't computed again here.
 */
function CardRow({ row: { reportType, name, quantity, expiryText, empty, layers } }: { row: InventoryRow }) {
  // An empty row has no cards to look at, so it leads to the buying page and passes its type as
  // "hot". The label in the tile follows the same flag and has to change together with this
  // choice.
  const open = () =>
    empty
      ? routeNavigator.push(REPORT_CARD_BUY_PAGE_PATH, { hot: reportType })
      : routeNavigator.push(REPORT_CARD_DETAIL_PAGE_PATH, { reportType })
  // A null expiryText leaves the line out altogether, as happens when the quantity is 0. The
  // quantity itself is still drawn then, as a paler 0.
  return (
    <ReportCardStack layers={layers}>
      <ReportCardTile
        icon={REPORT_TYPE_ICON[reportType]}
        muted={empty}
        onClick={open}
        tid={`report-cards.row.${reportType}`}
        trailing={
          <>
            <span className={`font-ui text-12 ${empty ? 'text-ink-faint' : 'text-ink-soft'}`}>
              <span className={`mr-2 text-22 tabular-nums ${empty ? '' : 'text-ink'}`}>{quantity}</span>张
            </span>
            <span className={`mt-4 font-body text-12 ${empty ? 'text-cinnabar-d' : 'text-ink-soft'}`}>
              {empty ? '去购买 ›' : '查看 ›'}
            </span>
          </>
        }
      >
        <span className={`font-brush text-22 ${empty ? 'text-ink-faint' : 'text-ink'}`}>{name}</span>
        {expiryText && <span className="mt-4 font-body text-12 text-ink-soft">{expiryText}</span>}
      </ReportCardTile>
    </ReportCardStack>
  )
}

/**
 * The login wrapper goes innermost and is given this page's own path; the usage page is exported
 * in the same way.
 */
export default wrapPage(withLoginRequired(ReportCardsPage, REPORT_CARDS_PAGE_PATH))

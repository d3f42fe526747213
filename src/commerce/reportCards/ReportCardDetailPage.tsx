/*
 * Shows what the user holds of one report type, group by group, and leads on from there. The type
 * comes from the page query and is checked before any inventory is read. Cards in stock give a
 * list and a button that starts the matching skill; none left gives a greyed card and a bar that
 * leads to the buy page with this type highlighted.
 */
import { REPORT_TYPE_LAUNCH_MODE } from '@/chat/engine/launch/skillLaunch.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import {
  CHAT_PAGE_PATH,
  GUANXIANG_CAPTURE_PAGE_PATH,
  REPORT_CARD_BUY_PAGE_PATH,
  REPORT_CARD_DETAIL_PAGE_PATH,
} from '@/shared/pagePaths.ts'
import { isReportType, type ReportType } from '@/shared/reports/reportTypes.ts'
import { Button } from '@/ui/Button.tsx'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'
import { LoadState } from '@/ui/LoadState.tsx'
import { ReportCardFace } from '@/ui/reportCard/ReportCardFace.tsx'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'
import { findInventoryEntry, type InventoryGroupRow, inventoryGroupRows } from './inventoryRows.ts'
import { ReportCardTile } from './ReportCardTile.tsx'
import { INVENTORY_LOAD_TEXTS, useReportCardInventory } from './useReportCardInventory.ts'

export function ReportCardDetailPage() {
  const { reportType } = usePageQuery()
  // The query value can be anything, so it is narrowed here. The inventory hook lives in the inner
  // component, which keeps it from running for an unknown type.
  if (isReportType(reportType)) return <CardsOfType reportType={reportType} />
  return (
    <PageShell header={<SecondaryPageHeader title="报告卡" onBack={backOrHome} />}>
      <p className="pt-96 text-center font-body text-14 text-ink-soft">打不开这类报告卡</p>
    </PageShell>
  )
}

function CardsOfType({ reportType }: { reportType: ReportType }) {
  const inventory = useReportCardInventory()
  // Three states drive the page. Undefined means not loaded and draws no card parts, an empty
  // array means that none are left, and a filled one gives the list. A type that is missing from
  // the inventory counts as empty, not as an error.
  const rows =
    inventory.data && inventoryGroupRows(findInventoryEntry(inventory.data, reportType)?.groups ?? [])

  // The footer tests for exactly zero rows, so the buy bar doesn't flash up while the inventory is
  // still loading.
  return (
    <PageShell
      header={<SecondaryPageHeader title={REPORT_CARD_NAMES[reportType]} onBack={backOrHome} />}
      bodyClassName="px-20 pt-20 pb-32"
      footer={rows?.length === 0 && <BuyBar reportType={reportType} />}
    >
      <LoadState of={[inventory]} {...INVENTORY_LOAD_TEXTS} />
      {rows && (
        <div className={`mb-24 flex justify-center ${rows.length === 0 ? 'opacity-35 grayscale' : ''}`}>
          <ReportCardFace types={[reportType]} scale={1.3} />
        </div>
      )}
      {rows && (
        <p className="text-balance text-center font-body text-13 text-ink-soft leading-[1.8]">
          解锁报告时按顺序自动用卡，优先使用即将过期的。
        </p>
      )}
      {rows?.length === 0 && (
        <p className="pt-40 text-center font-body text-14 text-ink-soft">这类卡已经用完了</p>
      )}
      {rows && rows.length > 0 && (
        <>
          <div className="mt-16 flex flex-col gap-12">
            {rows.map((row, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two groups can read alike
              <GroupTile key={index} reportType={reportType} row={row} />
            ))}
          </div>
          <div className="mt-28 text-center">
            <Button
              variant="capsule"
              className="min-w-160"
              onClick={() => startSkill(reportType)}
              data-testid="report-cards.detail.use"
            >
              去使用
            </Button>
          </div>
        </>
      )}
    </PageShell>
  )
}

/**
 * One group of cards with its own count. No click handler is passed, so the tile is plain and not
 * a button; using a card starts from the button below the list.
 */
const GroupTile = ({ reportType, row }: { reportType: ReportType; row: InventoryGroupRow }) => (
  <ReportCardTile
    icon={REPORT_TYPE_ICON[reportType]}
    size="sm"
    trailing={
      <span className="font-ui text-12 text-ink-soft">
        <span className="mr-2 text-20 text-ink tabular-nums">{row.quantity}</span>张
      </span>
    }
  >
    <span className="flex flex-wrap items-center gap-8 font-body text-15 text-ink">
      {row.primaryText}
      {row.nextInLine && (
        <span className="rounded-full border border-cinnabar/40 px-7 font-ui text-10 text-cinnabar-d leading-[1.7]">
          优先使用
        </span>
      )}
    </span>
    <span className="mt-3 font-body text-12 text-ink-soft">{row.sourceText}</span>
  </ReportCardTile>
)

/**
 * The bottom padding adds the device's safe-area inset to the usual 12 units, which keeps the
 * button clear of the home indicator. Without an inset it falls back to 0px.
 */
const BuyBar = ({ reportType }: { reportType: ReportType }) => (
  <div className="border-hair-soft border-t bg-paper px-20 pt-12 pb-[calc(12*var(--spacing)+env(safe-area-inset-bottom,0px))]">
    <Button
      variant="primary"
      size="tall"
      className="w-full"
      onClick={() => routeNavigator.push(REPORT_CARD_BUY_PAGE_PATH, { hot: reportType })}
      data-testid="report-cards.detail.buy"
    >
      购买
    </Button>
  </div>
)

/** Starts the skill whose report the card opens. */
function startSkill(reportType: ReportType) {
  // Types with a launch mode open the chat with that intent; a type without one goes to the
  // capture page instead. Both replace this page, whereas the buy bar pushes, so that the user can
  // come back from buying.
  const intent = REPORT_TYPE_LAUNCH_MODE[reportType]
  if (intent) routeNavigator.replace(CHAT_PAGE_PATH, { intent, prevTab: 'home' })
  else routeNavigator.replace(GUANXIANG_CAPTURE_PAGE_PATH)
}

export default wrapPage(withLoginRequired(ReportCardDetailPage, REPORT_CARD_DETAIL_PAGE_PATH))

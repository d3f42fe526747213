/*
 * Lists the report cards for sale and takes the payment for them. Offers are loaded and turned
 * into display rows, a tap on a row orders one of that offer, and the sale that results opens the
 * sheet in the page's overlay. The quantity is changed in the sheet, not in the list. Once paid,
 * leaving the sheet closes the sale and then the page.
 */
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useLeavePage } from '@/navigation/useLeavePage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { usePageQuery } from '@/pagestack/usePageQuery.ts'
import { arePurchasesBlocked } from '@/payments/readiness/usePurchasesBlocked.ts'
import { OpenPaymentNote } from '@/payments/sale/OpenPaymentNote.tsx'
import { REPORT_CARD_BUY_PAGE_PATH } from '@/shared/pagePaths.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { REPORT_TYPE_ICON } from '@/ui/icons/reportTypeIcon.ts'
import { LoadState } from '@/ui/LoadState.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { PurchasesBlockedNotice } from '../PurchasesBlockedNotice.tsx'
import { CardPaymentSheet } from './purchase/CardPaymentSheet.tsx'
import type { CardSaleController } from './purchase/useCardSale.ts'
import { useStockPurchase } from './purchase/useStockPurchase.ts'
import { ReportCardTile } from './ReportCardTile.tsx'
import {
  cardArrivalLine,
  cardPurchaseLine,
  type ReportCardOfferCard,
  reportCardOfferCards,
} from './reportCardOfferCards.ts'
import { useReportCardOffers } from './reportCardOffers.ts'

export function ReportCardBuyPage() {
  // The report type to highlight, as the detail page passes it when it leads here. A value that
  // matches no offer simply highlights nothing.
  const { hot } = usePageQuery()
  const offers = useReportCardOffers()
  const cards = useStockPurchase()
  // Undefined until offers have loaded, which differs from an empty list: only the latter shows
  // the text that nothing is for sale.
  const offerCards = offers.data && reportCardOfferCards(offers.data)

  // The blocked notice replaces the load state only when loading failed and there is no data.
  // Offers that are already there stay visible even if a later read fails.
  return (
    <PageShell
      header={<SecondaryPageHeader title="购买报告卡" onBack={backOrHome} />}
      bodyClassName="px-20 pt-20 pb-32"
      overlay={<StockCashier cards={cards} />}
    >
      <OpenPaymentNote cashier={cards} className="mb-20" testId="report-cards.buy.open-payment" />
      {!offers.data && offers.isError && arePurchasesBlocked() ? (
        <PurchasesBlockedNotice />
      ) : (
        <LoadState of={[offers]} loadingText="加载中…" failureText="暂时无法获取报告卡商品" />
      )}
      {offerCards?.length === 0 && (
        <p className="pt-96 text-center font-body text-14 text-ink-soft">暂无可购买报告卡</p>
      )}
      {offerCards && offerCards.length > 0 && (
        <>
          <div className="flex flex-col gap-14" {...testIdProps('report-cards.buy.list')}>
            {offerCards.map(card => (
              <OfferTile
                key={card.offer.orgSkuId}
                card={card}
                isHot={card.reportType === hot}
                onBuy={() => void cards.order({ offer: card.offer, quantity: 1 })}
              />
            ))}
          </div>
          <p className="mt-24 text-balance text-center font-body text-12 text-ink-soft">
            单独购买的报告卡长期有效，未使用不会过期。
          </p>
        </>
      )}
    </PageShell>
  )
}

interface OfferTileProps {
  card: ReportCardOfferCard
  /**
   * Only affects the look of the tile; the order of the list stays as it is.
   */
  isHot: boolean
  onBuy: () => void
}

function OfferTile({ card, isHot, onBuy }: OfferTileProps) {
  const { reportType, name, priceMain, priceUnit, listPriceStruck, desc, offer } = card
  // Built once and placed in one of two spots below. With a struck list price it takes its own
  // line under the name, as two amounts need more room; otherwise it sits beside the name.
  const price = (
    <span className="font-ui text-12 text-ink-soft tabular-nums">
      {listPriceStruck && <s className="mr-6">{listPriceStruck}</s>}
      <span className="inline-block">
        <span className={`mr-3 text-17 ${listPriceStruck ? 'text-cinnabar' : 'text-ink'}`}>{priceMain}</span>
        {priceUnit}
      </span>
    </span>
  )
  // The whole tile is the button. The buy label at its end is therefore a plain span, because a
  // button must not contain another one.
  return (
    <ReportCardTile
      icon={REPORT_TYPE_ICON[reportType]}
      highlight={isHot}
      onClick={onBuy}
      tid={`report-cards.buy.item.${offer.orgSkuId}`}
      trailing={
        <span className="rounded-btn border border-hair px-14 py-6 font-body text-13 text-ink">购买</span>
      }
    >
      <span className="flex flex-wrap items-baseline gap-x-10">
        <span className="font-brush text-18 text-ink">{name}</span>
        {!listPriceStruck && price}
      </span>
      {listPriceStruck && price}
      <span className="mt-3 font-body text-12 text-ink-soft">{desc}</span>
    </ReportCardTile>
  )
}

function StockCashier({ cards }: { cards: CardSaleController }) {
  // Called before the early return, since hooks have to run in the same order on every render,
  // with or without a sale.
  const leavePage = useLeavePage()
  const { sale, isPricing, close, changeQuantity } = cards
  if (!sale) return null
  const { offer, quantity } = sale
  // Cards in one unit of the offer, while `quantity` counts units. With 5 the name gains "5 张包"
  // and the stepper counts packs (份数); with 1 the bare title stays and it counts cards (张数).
  const { packQuantity } = offer
  const name = offer.title.trim()
  // Shared by the success button and the dismissal, so a paid sale is closed before the page goes,
  // whichever way the user takes.
  function leave() {
    close()
    leavePage()
  }
  // The purchase and arrival lines are worked out from the current quantity on each render, so
  // they follow the stepper.
  return (
    <CardPaymentSheet
      cards={cards}
      name={packQuantity > 1 ? `${name} ${packQuantity} 张包` : name}
      renewNote={cardPurchaseLine(offer, quantity)}
      quantity={{
        label: packQuantity > 1 ? '购买份数' : '购买张数',
        value: quantity,
        onChange: changeQuantity,
        pending: isPricing,
      }}
      success={{
        note: cardArrivalLine(offer, quantity),
        desc: '可随时在「我的报告卡」查看，解锁报告时自动扣用。',
        actions: [{ label: '回我的报告卡', primary: true, onPress: leave }],
      }}
      onSuccessDismiss={leave}
    />
  )
}

export default wrapPage(withLoginRequired(ReportCardBuyPage, REPORT_CARD_BUY_PAGE_PATH))

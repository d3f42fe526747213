/*
 * Lists what the shop offers, shows the report cards an account holds, and spends a card to unlock
 * a report. The balance keeps the cards of the membership apart from the rest, while the inventory
 * goes through the lots of each type whatever their source. Both count through `usableCards`; the
 * part for the running membership reads the wallet's lots itself.
 */
import { Hono } from 'hono'
import { REPORT_TYPES } from '@/shared/reports/reportTypes.ts'
import { unlockReport } from '../commerce/unlockReport.ts'
import { type CardLot, countCards, usableCards, type Wallet } from '../commerce/Wallet.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { cursorPage } from '../core/paging.ts'
import { readBody, requiredText } from '../core/readBody.ts'
import { nowTime } from '../core/sampleTime.ts'
import {
  CAMPAIGN_PRICES,
  CREDIT_PACK_OFFERS,
  REPORT_CARD_OFFERS,
  SUBSCRIPTION_OFFERS,
} from '../samples/offers.ts'

const skuCampaignUnitPrices = CAMPAIGN_PRICES

export const cardRoutes = new Hono<BackendEnv>()
  .get('/org-sku', c =>
    c.json({
      orgName: '塔维明途',
      firstPurchaseEligible: c.get('account').wallet.membershipLog.length === 0,
      items: SUBSCRIPTION_OFFERS.filter(one => one.cycleMonths === 1),
      subscriptionTermOffers: SUBSCRIPTION_OFFERS,
      reportCardOffers: REPORT_CARD_OFFERS,
      creditPackOffers: CREDIT_PACK_OFFERS,
      skuCampaignUnitPrices,
    }),
  )
  .get('/org-sku/report-cards', c => c.json({ reportCardOffers: REPORT_CARD_OFFERS, skuCampaignUnitPrices }))
  .get('/org-sku/credit-packs', c => c.json({ creditPackOffers: CREDIT_PACK_OFFERS }))
  .get('/report-cards/balance', c => {
    const { wallet } = c.get('account')
    // Subscription lots are left out because `currentPeriod` reports them; counted here as well,
    // they would show twice. With 2 cards from the membership and 3 others of one type,
    // `remaining` is 3. Types at 0 are dropped from `purchased` below.
    const bought = REPORT_TYPES.map(reportCardType => ({
      reportCardType,
      remaining: countCards(usableCards(wallet, reportCardType).filter(lot => lot.source !== 'subscription')),
    }))
    return c.json<Answer<'getMyReportCardBalance'>>({
      kind: 'ready',
      balance: {
        type: 'report_card_balance',
        schemaVersion: 'report_card_balance.v1',
        currentPeriod: currentPeriod(wallet),
        purchased: bought.filter(one => one.remaining > 0),
      },
    })
  })
  .get('/report-cards/inventory', c => {
    const { wallet } = c.get('account')
    const types = REPORT_TYPES.map(reportType => {
      // The order of these lots matters: the first one supplies the earliest expiry and is marked
      // as next in line. A type without lots stays in the answer, with quantity 0, a null expiry
      // and no groups.
      const lots = usableCards(wallet, reportType)
      return {
        reportType,
        remainingQuantity: countCards(lots),
        earliestExpiresAt: lots[0]?.expiresAt ?? null,
        groups: lots.map(({ source, expiresAt, remaining }, i) => ({
          source,
          expiresAt,
          remainingQuantity: remaining,
          nextInLine: i === 0,
        })),
      }
    })
    return c.json<Answer<'getMyReportCardInventory'>>({ kind: 'ready', readAt: nowTime(), types })
  })
  .get('/report-cards/usages', c => {
    // The type is split off so that `cursorPage` gets only the rest of the query. Filtering comes
    // before paging, so pages are cut from the matching usages alone.
    const { reportType, ...query } = c.req.query()
    const { usages } = c.get('account').wallet
    return c.json<Answer<'getMyReportCardUsages'>>(
      cursorPage(reportType ? usages.filter(one => one.reportType === reportType) : usages, query),
    )
  })
  .post('/report-cards/consume', async c =>
    c.json(unlockReport(c.get('account'), requiredText(await readBody(c), 'artifactId'))),
  )

/** The cards that came with the running month of the membership. */
function currentPeriod({ cards, membership }: Wallet) {
  // Without a membership there is no period to show, even if subscription lots are still in the
  // wallet.
  if (!membership) return null
  const lotOf = (type: CardLot['reportType']) =>
    cards.find(lot => lot.source === 'subscription' && lot.reportType === type)
  return {
    batchId: `batch-${membership.id}`,
    validFrom: membership.startedAt,
    expiresAt: membership.currentPeriodEnd,
    items: REPORT_TYPES.map(reportCardType => {
      // A type the membership brought no lot for shows 0 in all three numbers. A lot of 5 with 3
      // remaining gives 2 consumed.
      const { granted = 0, remaining = 0 } = lotOf(reportCardType) ?? {}
      return { reportCardType, granted, remaining, consumed: granted - remaining }
    }),
  }
}

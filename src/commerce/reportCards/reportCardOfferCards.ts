/*
 * Turns the offers of the server into what the buy page shows, and words the lines for a purchase
 * and its arrival. An offer is filtered by report type, made into a card and sorted by what is
 * really paid. Prices are compared in cents but shown as text, so the cents travel beside each
 * card until the sorting is done.
 */
import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import { REPORT_NOUNS, type ReportType } from '@/shared/reports/reportTypes.ts'
import { isOneOf } from '@/shared/values.ts'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'
import { campaignCents, listCents } from '../campaignPrice.ts'
import { shortPriceText } from '../priceTexts.ts'
import { INVENTORY_LIST_TYPES } from './inventoryRows.ts'

/** One card or pack on the buy page. */
export interface ReportCardOfferCard {
  reportType: ReportType
  name: string
  /**
   * What is paid now: the campaign price where there is one, otherwise the list price.
   */
  priceMain: string
  /**
   * What the price is for: "/ 张" for a single card, "/ 5张" for a pack of five.
   */
  priceUnit: string
  /** What the price was before the campaign. */
  listPriceStruck: string | null
  desc: string
  offer: ReportCardOffer
}

const SINGLE_CARD_DESCRIPTIONS: Readonly<Record<ReportType, string>> = {
  bazi: '解锁一份完整命理报告',
  liuyao: '解锁一份完整卜卦报告',
  hepan: '解锁一份完整合盘报告',
  zeshi: '解锁一份完整择时报告',
  ceming: '解锁一份完整名字报告',
  guanxiang: '解锁一份完整观相报告',
}

/** The dearest first. */
export function reportCardOfferCards(offers: readonly ReportCardOffer[]): ReportCardOfferCard[] {
  // Filtering comes first, so a type that isn't in `INVENTORY_LIST_TYPES` never becomes a card.
  // Offers at the same price keep the order they came in, and the given array is left as it was.
  return offers
    .filter(({ reportCardType }) => isOneOf<ReportType>(INVENTORY_LIST_TYPES, reportCardType))
    .map(offer => ({ card: offerCard(offer), cents: campaignCents(offer) ?? listCents(offer) }))
    .sort((a, b) => b.cents - a.cents)
    .map(({ card }) => card)
}

function offerCard(offer: ReportCardOffer): ReportCardOfferCard {
  const { reportCardType: reportType, title, packQuantity, priceAmount, currency } = offer
  // Null without a campaign, and also for one that saves nothing; then the list price is the main
  // one and nothing is struck.
  const campaign = campaignCents(offer)
  return {
    reportType,
    name: title.trim(),
    priceMain: shortPriceText(campaign ?? priceAmount, currency),
    priceUnit: packQuantity === 1 ? '/ 张' : `/ ${packQuantity}张`,
    listPriceStruck: campaign === null ? null : shortPriceText(priceAmount, currency),
    desc:
      packQuantity === 1
        ? SINGLE_CARD_DESCRIPTIONS[reportType]
        : `可解锁${packQuantity}份${REPORT_NOUNS[reportType]}报告。`,
    offer,
  }
}

/** What is about to be bought, counted in cards. */
export const cardPurchaseLine = ({ title, packQuantity }: ReportCardOffer, quantity = 1) =>
  `${title.trim()} × ${packQuantity * quantity}，长期有效`

/**
 * Names the cards by their report type, where `cardPurchaseLine` uses the offer's own title.
 */
export const cardArrivalLine = ({ packQuantity, reportCardType }: ReportCardOffer, quantity = 1) =>
  `已到账 ${packQuantity * quantity} 张${REPORT_CARD_NAMES[reportCardType]}，长期有效`

/** The offer of one card; null where only packs are sold. */
export function singleCardOfferOf(offers: readonly ReportCardOffer[], reportType: ReportType) {
  // Takes the first match in the given order, which needn't be the cheapest.
  return offers.find(offer => offer.reportCardType === reportType && offer.packQuantity === 1) ?? null
}

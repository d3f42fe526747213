import { isBoundedText, isPlainObject, isPositiveCount } from '@/shared/values.ts'
import { ReportCardPurchaseContractError } from './ReportCardPurchaseContractError.ts'

interface OfferKind<Offer> {
  name: 'report-card' | 'credit-pack'
  list: 'reportCardOffers' | 'creditPackOffers'
  /** Null for a broken offer. */
  parseOffer(value: unknown): Offer | null
}

/** One broken offer or price fails the whole list: the user would pay for something else than they see. */
export function parsePricedOffers<Offer extends { orgSkuId: string }>(
  body: unknown,
  { name, list, parseOffer }: OfferKind<Offer>,
): (Offer & { campaignPriceCents?: number })[] {
  const offers = isPlainObject(body) && body[list]
  if (!isPlainObject(body) || !Array.isArray(offers)) {
    throw new ReportCardPurchaseContractError(`${name} offer list is missing`)
  }
  const campaignPrices = parseCampaignUnitPrices(body.skuCampaignUnitPrices)
  return offers.map(value => {
    const offer = parseOffer(value)
    if (!offer) throw new ReportCardPurchaseContractError(`invalid ${name} offer payload`)
    const campaignPriceCents = campaignPrices.get(offer.orgSkuId)
    return campaignPriceCents === undefined ? offer : { ...offer, campaignPriceCents }
  })
}

/** Prices in minor units, by the id of what is sold; the later of two counts. */
function parseCampaignUnitPrices(prices: unknown = []): Map<string, number> {
  if (!Array.isArray(prices)) throw new ReportCardPurchaseContractError('invalid skuCampaignUnitPrices')
  return new Map(prices.map(campaignUnitPrice))
}

function campaignUnitPrice(entry: unknown): [string, number] {
  if (
    !isPlainObject(entry) ||
    !isBoundedText(entry.orgSkuId, 64) ||
    !isPositiveCount(entry.campaignPriceCents)
  ) {
    throw new ReportCardPurchaseContractError('invalid skuCampaignUnitPrices entry')
  }
  return [entry.orgSkuId, entry.campaignPriceCents]
}

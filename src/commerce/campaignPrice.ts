import { isPositiveCount } from '@/shared/values.ts'

interface CampaignOffer {
  /** Minor units, as digits. */
  priceAmount: string
  currency?: string
  campaignPriceCents?: number
}

export function listCents({ priceAmount }: CampaignOffer): number {
  const cents = Number(priceAmount)
  return isPositiveCount(cents) ? cents : 0
}

/** Null unless the campaign makes the offer cheaper. */
export function campaignCents(offer: CampaignOffer): number | null {
  const { campaignPriceCents } = offer
  return isPositiveCount(campaignPriceCents) && campaignPriceCents < listCents(offer)
    ? campaignPriceCents
    : null
}

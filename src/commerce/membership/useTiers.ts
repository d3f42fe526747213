import { useEffect, useMemo, useState } from 'react'
import type { OrgSkuCatalog } from '@/api/commerce/parseOrgSkuListing.ts'
import type { SubscriptionOverview } from '@/api/membershipEndpoints.ts'
import { notifier } from '@/platform/notifier.ts'
import { catalogOffers } from './activeOffers.ts'
import {
  applyTermSelections,
  groupTierCards,
  resolveCurrentTier,
  soldSelections,
  type TermSelections,
  type TierCard,
  withHistoricalTier,
} from './tierCards.ts'
import { buildTierCards, type TierOffer } from './tierOffers.ts'
import { CATALOG_CHANGED_TEXT } from './tierTexts.ts'

/** The tiers as the page shows them, with the terms that the user has chosen. */
export function useTiers(catalog: OrgSkuCatalog | undefined, overview: SubscriptionOverview | undefined) {
  const [selections, setSelections] = useState<TermSelections>({})
  const sold = useMemo(
    () => groupTierCards(buildTierCards(catalogOffers(catalog, { preferTermOffers: true }))),
    [catalog],
  )
  const current = resolveCurrentTier(overview, sold)
  const cards = applyTermSelections(withHistoricalTier(sold, current), selections, current)

  const kept = soldSelections(sold, selections)
  const hasLost = catalog !== undefined && Object.keys(kept).length < Object.keys(selections).length
  useEffect(() => {
    if (hasLost) notifier.toast(CATALOG_CHANGED_TEXT)
  }, [hasLost])

  return {
    cards,
    current,
    /** What is shown isn't what the user had chosen: they have to choose again, where there is a choice. */
    mustChoose: ({ terms }: TierCard) => hasLost && terms.length > 1,
    chooseTerm: ({ slot, orgSkuId }: TierOffer) => setSelections({ ...kept, [slot]: orgSkuId }),
  }
}

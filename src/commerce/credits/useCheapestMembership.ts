/*
 * Reads the lowest monthly membership price through a query that waits until it is wanted and then
 * keeps its result. The payment context comes first, since its grant token goes into the catalog
 * request; the offers found there become tier cards, from which the cheapest price is taken.
 */
import { useQuery } from '@tanstack/react-query'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { paymentBuildAdapter } from '@/payments/context/paymentBuildAdapter.ts'
import { warnOfFailure } from '@/shared/warnOfFailure.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { catalogOffers } from '../membership/activeOffers.ts'
import { buildTierCards, cheapestMonthlyTierPrice } from '../membership/tierOffers.ts'

/** What a membership costs at least; nothing where that can't be known. */
export function useCheapestMembership(isWanted: boolean) {
  const { data } = useQuery({
    queryKey: queryKeys.cheapestMembership(),
    // Catches failures of the payment context and of the catalog alike, as both happen inside
    // readPrice.
    queryFn: () => readPrice().catch(warnOfFailure('[credits] listMyOrgSkus 失败,开通 CTA 不带价')),
    enabled: isWanted,
    // Each payment context may open WeChat.
    staleTime: Number.POSITIVE_INFINITY,
    retry: false,
    refetchOnReconnect: false,
  })
  return data
}

async function readPrice() {
  const context = await paymentBuildAdapter.acquireContext({ flow: 'subscription' })
  // Null is a result that the query can keep; undefined would count as a failed query.
  if (context.status !== 'ready') return null
  const catalog = await quietCommerceClient.listMyOrgSkus({
    paymentContextGrantToken: context.grantToken,
  })
  return cheapestMonthlyTierPrice(buildTierCards(catalogOffers(catalog, { preferTermOffers: false })))
}

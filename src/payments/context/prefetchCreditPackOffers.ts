/*
 * Loads the credit packs into the query cache ahead of their use. It acquires a context for the
 * recharge flow, stops if that isn't ready or if fresh packs for its surface are cached, and
 * otherwise requests them with the grant token.
 */
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { hasFreshCreditPackOffers } from '@/state/hooks/creditPackHooks.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { paymentBuildAdapter } from './paymentBuildAdapter.ts'

/** Has the packs ready when the recharge page opens. Never rejects, and nobody hears of a failure. */
export async function prefetchCreditPackOffers({
  cache = queryClient,
  adapter = paymentBuildAdapter,
  listCreditPackOffers = quietCommerceClient.listCreditPackOffers,
} = {}) {
  // Taken before the first await, so that a change of session during either request is noticed and
  // one person's packs aren't cached for the next.
  const startedIn = currentSessionNumber()
  const context = await adapter.acquireContext({ flow: 'recharge' }).catch(() => null)
  if (context?.status !== 'ready' || hasFreshCreditPackOffers(cache, context.surface)) return
  const offers = await listCreditPackOffers({ paymentContextGrantToken: context.grantToken }).catch(
    () => null,
  )
  if (offers && startedIn === currentSessionNumber()) {
    cache.setQueryData(queryKeys.creditPackOffers(context.surface), offers)
  }
}

import { type QueryClient, useQuery, useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { CreditPackOffer } from '@/api/commerce/parseCreditPackOffers.ts'
import { clock } from '@/shared/clock.ts'
import type { PaymentRequestContext } from '@/shared/payments/PaymentContext.ts'
import { queryKeys } from '../queryKeys.ts'

export const CREDIT_PACK_OFFERS_STALE_MS = 60_000

interface CreditPackReader {
  /** Where the user pays. */
  surface: string
  /** Of the payment context that is ready now; nothing while there is none. */
  options?: Pick<PaymentRequestContext, 'paymentContextGrantToken'>
  /** Rises with each new payment context; 0 before the first. */
  generation: number
  enabled: boolean
  /** The public list, for a visitor without a payment context. */
  safeCatalog?: boolean
}

/** Offers belong to one payment context: only this hook and the prefetch fill the cache, no refetch does. */
export function useCreditPackOffers({
  surface,
  options,
  generation,
  enabled,
  safeCatalog = false,
}: CreditPackReader) {
  const cache = useQueryClient()
  const [readState, setReadState] = useState<'idle' | 'loading' | 'error'>('idle')
  const offers = useQuery<CreditPackOffer[]>({
    queryKey: queryKeys.creditPackOffers(surface),
    queryFn: () => {
      throw new Error('credit-pack offers must be loaded by the current readiness generation')
    },
    staleTime: CREDIT_PACK_OFFERS_STALE_MS,
    retry: false,
    enabled: false,
  })

  const grantToken = options?.paymentContextGrantToken
  useEffect(() => {
    const offersRead = enabled ? readOffers(safeCatalog, generation, grantToken) : null
    setReadState(offersRead ? 'loading' : 'idle')
    let isCurrent = true
    offersRead?.then(
      answer => {
        if (!isCurrent) return
        cache.setQueryData(queryKeys.creditPackOffers(surface), answer)
        setReadState('idle')
      },
      () => isCurrent && setReadState('error'),
    )
    return () => {
      isCurrent = false
    }
  }, [cache, surface, grantToken, generation, enabled, safeCatalog])

  return { ...offers, readState }
}

// Quiet: the page says itself that nothing can be bought.
function readOffers(safeCatalog: boolean, generation: number, grantToken: string | undefined) {
  if (safeCatalog) return quietCommerceClient.listCreditPackSafeCatalog()
  if (grantToken === undefined || generation === 0) return null
  return quietCommerceClient.listCreditPackOffers({ paymentContextGrantToken: grantToken })
}

export function hasFreshCreditPackOffers(cache: QueryClient, surface: string): boolean {
  const entry = cache.getQueryState(queryKeys.creditPackOffers(surface))
  return entry?.data !== undefined && clock.now() - entry.dataUpdatedAt < CREDIT_PACK_OFFERS_STALE_MS
}

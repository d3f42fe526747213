import { onlineManager, useQuery } from '@tanstack/react-query'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { ReportCardOffer } from '@/api/commerce/parseReportCardOffers.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { PaymentRequestContext } from '@/shared/payments/PaymentContext.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { cardPaymentContext } from './purchase/cardPaymentContext.ts'

/** Any other failure comes from WeChat. It would open again, also for who has just declined it. */
const isServerFailure = (error: unknown) => error instanceof HttpError

const offersQuery = {
  queryKey: queryKeys.reportCardOffers(),
  queryFn: () =>
    readCatalog(quietCommerceClient.listReportCardOffers, async () => {
      const { offers } = await quietCommerceClient.listReportCardSafeCatalog()
      return offers
    }),
  staleTime: 30_000,
  retry: (failures: number, error: unknown) => failures === 0 && isServerFailure(error),
  refetchOnReconnect: ({ state }: { state: { error: unknown } }) => isServerFailure(state.error),
}

export const useReportCardOffers = () => useQuery(offersQuery)

export const cachedReportCardOffers = () =>
  queryClient.getQueryData<ReportCardOffer[]>(offersQuery.queryKey) ?? []

/** Asks the server even if the list is new. */
export const reloadReportCardOffers = () =>
  queryClient.fetchQuery({ ...offersQuery, staleTime: 0, retry: false })

/** Cards, and the memberships that bring some. */
export const loadReportCardGuideCatalog = () =>
  readCatalog(quietCommerceClient.listReportCardOfferCatalog, async () => {
    const { offers } = await quietCommerceClient.listReportCardSafeCatalog()
    return { offers, firstPurchaseEligible: false, subscriptionTiers: [] }
  })

/** Who has to pay in the mini-program gets no payment context, and sees the public list. */
async function readCatalog<Catalog>(
  readForContext: (context: PaymentRequestContext) => Promise<Catalog>,
  readPublic: () => Promise<Catalog>,
): Promise<Catalog> {
  // WeChat would open for nothing. The list is asked for once the network is back.
  if (!onlineManager.isOnline()) throw new HttpError('network', 'No network')
  const context = await cardPaymentContext.get()
  if (context.status === 'ready') return readForContext({ paymentContextGrantToken: context.grantToken })
  if (context.reasonCode === 'PAYMENT_MINI_PROGRAM_HANDOFF_REQUIRED') return readPublic()
  throw new Error(`payment context is unavailable: ${context.reasonCode}`)
}

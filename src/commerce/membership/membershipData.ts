import { useQueries, useQuery } from '@tanstack/react-query'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { UpgradeQuote } from '@/api/commerce/normalizeUpgradeQuote.ts'
import {
  describeSubscriptionChangeError,
  UPGRADE_QUOTE_UNAVAILABLE_TEXT,
} from '@/api/failures/describeSubscriptionChangeError.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import type { PaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { isMemberSubscription, isTierUnclear } from '@/shared/memberTier.ts'
import type { SubscriptionSlot } from '@/shared/payments/subscriptionProducts.ts'
import { warnOfFailure } from '@/shared/warnOfFailure.ts'
import { mySubscriptionQuery } from '@/state/hooks/membershipHooks.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'

/** A membership was paid or changed: all that came with it is asked for anew. */
export const forgetMembership = () =>
  Promise.all(
    [
      queryKeys.subscriptionMe(),
      queryKeys.membershipOffers(),
      queryKeys.creditsAll(),
      queryKeys.reportCardsAll(),
    ].map(queryKey => queryClient.invalidateQueries({ queryKey })),
  )

/**
 * A membership was paid. Who had none before isn't offered it again while the server is asked; who moves up keeps their
 * earlier tier in sight.
 */
export function awaitMembership() {
  const { queryKey } = mySubscriptionQuery
  const isMember = isMemberSubscription(queryClient.getQueryData(queryKey))
  if (!isMember) queryClient.getQueryCache().find({ queryKey })?.reset()
  return forgetMembership()
}

/** What the user holds. */
export function useMembership() {
  const { data, isStale, isError, refetch } = useQuery({
    ...mySubscriptionQuery,
    // Stale then means: never answered, or not since something was paid or changed.
    staleTime: Number.POSITIVE_INFINITY,
    refetchOnMount: 'always',
  })
  const isUnclear = isTierUnclear(data)
  return {
    overview: data,
    /** Before that nothing may be sold: a second membership could be bought. */
    isKnown: !isStale && !isUnclear,
    isFailed: isUnclear || (isStale && isError),
    refetch,
  }
}

/** What memberships cost. Each payment context asks anew; what was shown before stays until the answer. */
export const useMembershipOffers = ({ options }: Pick<PaymentReadiness, 'options'>) =>
  useQuery({
    queryKey: queryKeys.membershipOffers(),
    queryFn: () =>
      options
        ? quietCommerceClient
            .listMyOrgSkus(options)
            .catch(warnOfFailure('[subscription] listMyOrgSkus 失败,档位卡空态'))
        : Promise.reject(new Error('offers need a payment context')),
    enabled: options !== undefined,
    staleTime: 0,
  })

/**
 * What it costs to move up to each of these tiers, or why that isn't possible: that may be over with the next visit.
 * `from`: what the user holds, where that is known before this is asked. Once it has changed, so has the price.
 */
export function useUpgradeQuotes(slots: readonly SubscriptionSlot[], from = '') {
  const quotes = useQueries({
    queries: slots.map(slot => ({
      queryKey: queryKeys.upgradeQuote(slot, from),
      queryFn: () => readUpgradeQuote(slot),
      staleTime: 0,
    })),
    combine: answers =>
      new Map(
        answers.map(({ data, isFetching, refetch }, index) => [
          slots[index] ?? null,
          { ...data, isAskedAgain: isFetching && data?.note !== undefined, refetch },
        ]),
      ),
  })
  usePageShow(() => {
    for (const { note, refetch } of quotes.values()) if (note !== undefined) void refetch()
  })
  return quotes
}

interface UpgradeAnswer {
  quote?: UpgradeQuote
  /** Why there is no price. Null where there is nothing to say. */
  note?: string | null
}

/** A failure is an answer, too: it stays in sight while the price is asked for again. */
const readUpgradeQuote = (slot: SubscriptionSlot): Promise<UpgradeAnswer> =>
  quietCommerceClient.getSubscriptionUpgradeQuote(slot).then(
    quote => ({ quote }),
    error => {
      console.warn(`[subscription] upgrade-quote 失败 ${slot}`, error)
      return { note: describeSubscriptionChangeError(error, UPGRADE_QUOTE_UNAVAILABLE_TEXT) }
    },
  )

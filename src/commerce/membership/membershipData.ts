import { useQueries, useQuery } from '@tanstack/react-query'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { UpgradeQuote } from '@/api/commerce/normalizeUpgradeQuote.ts'
import {
  describeSubscriptionChangeError,
  UPGRADE_QUOTE_UNAVAILABLE_TEXT,
} from '@/api/failures/describeSubscriptionChangeError.ts'
import type { PaymentReadiness } from '@/payments/readiness/usePaymentReadiness.ts'
import { isTierUnclear } from '@/shared/memberTier.ts'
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

/** What it costs to move up to each of these tiers, or why that isn't possible. */
export function useUpgradeQuotes(slots: readonly SubscriptionSlot[]) {
  return useQueries({
    queries: slots.map(slot => ({
      queryKey: queryKeys.upgradeQuote(slot),
      queryFn: () =>
        quietCommerceClient
          .getSubscriptionUpgradeQuote(slot)
          .catch(warnOfFailure(`[subscription] upgrade-quote 失败 ${slot}`)),
      retry: false,
      staleTime: 0,
    })),
    combine: answers =>
      new Map<string | null, QuoteState>(
        answers.map((answer, index) => [slots[index] ?? null, quoteState(answer)]),
      ),
  })
}

interface QuoteState {
  quote?: UpgradeQuote
  note?: string | null
}

const quoteState = ({ data, error }: { data?: UpgradeQuote; error: unknown }): QuoteState =>
  error ? { note: describeSubscriptionChangeError(error, UPGRADE_QUOTE_UNAVAILABLE_TEXT) } : { quote: data }

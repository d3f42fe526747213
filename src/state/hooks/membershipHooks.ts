/*
 * Reads the signed-in user's subscription and billing history through the quiet client. The
 * subscription's query options stand apart from their hook, so that code outside of components can
 * share its key and fetcher.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { quietApiClient } from '@/api/apiClient.ts'
import { queryKeys } from '../queryKeys.ts'

/** Where its failure matters, the page says so itself. */
export const mySubscriptionQuery = queryOptions({
  queryKey: queryKeys.subscriptionMe(),
  queryFn: () => quietApiClient.getMySubscription(),
})

export const useMySubscription = (enabled = true) => useQuery({ ...mySubscriptionQuery, enabled })

export const useBillingHistory = (offset = 0, limit = 20) =>
  useQuery({
    queryKey: queryKeys.billingHistory(offset),
    queryFn: () => quietApiClient.getMyBillingHistory({ offset, limit }),
  })

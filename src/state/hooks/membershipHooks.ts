import { useQuery } from '@tanstack/react-query'
import { apiClient } from '@/api/apiClient.ts'
import { queryKeys } from '../queryKeys.ts'

export const useMySubscription = (enabled = true) =>
  useQuery({ queryKey: queryKeys.subscriptionMe(), queryFn: () => apiClient.getMySubscription(), enabled })

export const useBillingHistory = (offset = 0, limit = 20) =>
  useQuery({
    queryKey: queryKeys.billingHistory(offset),
    queryFn: () => apiClient.getMyBillingHistory({ offset, limit }),
  })

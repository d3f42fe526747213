import { useQuery } from '@tanstack/react-query'
import { apiClient } from '@/api/apiClient.ts'
import { entriesOf } from '@/shared/looseFields.ts'
import { queryKeys } from '../queryKeys.ts'

export const useMySubscription = (enabled = true) =>
  useQuery({ queryKey: queryKeys.subscriptionMe(), queryFn: () => apiClient.getMySubscription(), enabled })

export const useBillingHistory = (offset = 0, limit = 20) =>
  useQuery({
    queryKey: queryKeys.billingHistory(offset),
    queryFn: async () => {
      const history = await apiClient.getMyBillingHistory({ offset, limit })
      return { ...history, items: entriesOf(history?.items) }
    },
  })

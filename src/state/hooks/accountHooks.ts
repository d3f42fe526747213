import { type QueryClient, useQuery } from '@tanstack/react-query'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import { queryKeys } from '../queryKeys.ts'
import { useSave } from './useSave.ts'

export const usePasswordStatus = (enabled = true) =>
  useQuery({ queryKey: queryKeys.passwordStatusMe(), queryFn: () => apiClient.getPasswordStatus(), enabled })

/** After a password was set: a load that is still running would bring the old state back. */
export async function setPasswordStatusCache(cache: QueryClient, hasPassword: boolean) {
  await cache.cancelQueries({ queryKey: queryKeys.passwordStatusMe() })
  cache.setQueryData(queryKeys.passwordStatusMe(), { hasPassword })
}

/** Quiet: what made the status doubtful has been told. */
export const refreshPasswordStatus = (cache: QueryClient) =>
  cache
    .fetchQuery({
      queryKey: queryKeys.passwordStatusMe(),
      queryFn: () => quietApiClient.getPasswordStatus(),
      staleTime: 0,
    })
    .catch(() => {})

export const useAccountDeletionStatus = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.accountDeletionMe(),
    queryFn: () => apiClient.getAccountDeletionStatus(),
    enabled,
  })

// Quiet: the page tells these failures in its own words.
export const useRequestAccountDeletionOtp = () => useSave(quietApiClient.requestAccountDeletionOtp)

export const useRequestAccountDeletion = () =>
  useSave(quietApiClient.requestAccountDeletion, cache => {
    void cache.invalidateQueries({ queryKey: queryKeys.accountDeletionMe() })
  })

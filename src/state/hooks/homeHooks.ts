import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import type { SanjiePeriod } from '@/api/homeEndpoints.ts'
import type { HomeSanjie } from '@/api/parseHomeSanjie.ts'
import { queryClient } from '../queryClient.ts'
import { queryKeys } from '../queryKeys.ts'

const SANJIE_POLL_MS = 2500

export const useHomeDailyKeywords = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.homeDailyKeywords(),
    queryFn: () => apiClient.getHomeDailyKeywords(),
    enabled,
  })

/** Has the keywords ready when the home page opens. */
export const prefetchHomeDailyKeywords = () =>
  queryClient.prefetchQuery({
    queryKey: queryKeys.homeDailyKeywords(),
    queryFn: () => quietApiClient.getHomeDailyKeywords(),
  })

export const useHomeTopicRecall = (enabled = true) =>
  useQuery({ queryKey: queryKeys.homeTopicRecall(), queryFn: () => apiClient.getHomeTopicRecall(), enabled })

export const useHomeDailyGrowth = (enabled = true) =>
  useQuery({ queryKey: queryKeys.homeDailyGrowth(), queryFn: () => apiClient.getHomeDailyGrowth(), enabled })

export const useHomeCast = (enabled = true) =>
  useQuery({ queryKey: queryKeys.homeCast(), queryFn: () => apiClient.getHomeCast(), enabled })

export const useHomeSanjie = (period: SanjiePeriod = 'year', enabled = true) => {
  const isGenerating = (data: HomeSanjie | null | undefined) => data?.status === 'generating'
  return useQuery({
    queryKey: queryKeys.homeSanjie(period),
    queryFn: ({ client, queryKey }) => {
      const isPoll = isGenerating(client.getQueryData(queryKey))
      return (isPoll ? quietApiClient : apiClient).getHomeSanjie(period)
    },
    enabled,
    placeholderData: keepPreviousData,
    refetchInterval: ({ state }) => isGenerating(state.data) && SANJIE_POLL_MS,
  })
}

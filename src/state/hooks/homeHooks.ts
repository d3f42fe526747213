import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import type { SanjiePeriod } from '@/api/home/homeEndpoints.ts'
import type { HomeCast } from '@/api/home/parseHomeCast.ts'
import type { HomeSanjie } from '@/api/home/parseHomeSanjie.ts'
import { usePageVisible } from '@/pagestack/usePageShow.ts'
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

/** Quiet: without an answer the pages show the app's own articles. */
export const useHomeDailyGrowth = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.homeDailyGrowth(),
    queryFn: () => quietApiClient.getHomeDailyGrowth(),
    enabled,
  })

/** The server refuses it to people without birth data, who need not be told. A refresh that fails takes nothing away. */
export const useHomeCast = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.homeCast(),
    queryFn: async ({ client, queryKey }): Promise<HomeCast | null> =>
      (await quietApiClient.getHomeCast()) ?? client.getQueryData(queryKey) ?? null,
    enabled,
  })

export const useHomeSanjie = (period: SanjiePeriod = 'year', enabled = true) => {
  const isVisible = usePageVisible()
  const isGenerating = (data: HomeSanjie | undefined) => data?.status === 'generating'
  return useQuery({
    queryKey: queryKeys.homeSanjie(period),
    queryFn: async ({ client, queryKey }): Promise<HomeSanjie> => {
      const isPoll = isGenerating(client.getQueryData(queryKey))
      const reading = await (isPoll ? quietApiClient : apiClient).getHomeSanjie(period)
      if (reading) return reading
      // A poll that fails says nothing about the text, which is still being written.
      if (isPoll) return { status: 'generating' }
      throw new Error(`There is no reading for the ${period}`)
    },
    enabled,
    placeholderData: keepPreviousData,
    refetchInterval: ({ state }) => isVisible && isGenerating(state.data) && SANJIE_POLL_MS,
  })
}

import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { quietApiClient } from '@/api/apiClient.ts'
import type { SanjiePeriod } from '@/api/home/homeEndpoints.ts'
import type { HomeCast } from '@/api/home/parseHomeCast.ts'
import type { HomeSanjie } from '@/api/home/parseHomeSanjie.ts'
import { usePageVisible } from '@/pagestack/usePageShow.ts'
import { queryClient } from '../queryClient.ts'
import { queryKeys } from '../queryKeys.ts'
import { clientFor } from './clientFor.ts'

const SANJIE_POLL_MS = 2500

export const useHomeDailyKeywords = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.homeDailyKeywords(),
    queryFn: context => clientFor(context).getHomeDailyKeywords(),
    enabled,
  })

/** Has the keywords ready when the home page opens. */
export const prefetchHomeDailyKeywords = () =>
  queryClient.prefetchQuery({
    queryKey: queryKeys.homeDailyKeywords(),
    queryFn: () => quietApiClient.getHomeDailyKeywords(),
  })

export const useHomeTopicRecall = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.homeTopicRecall(),
    queryFn: context => clientFor(context).getHomeTopicRecall(),
    enabled,
  })

/** Quiet: without an answer the pages show the app's own articles. */
export const useHomeDailyGrowth = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.homeDailyGrowth(),
    queryFn: () => quietApiClient.getHomeDailyGrowth(),
    enabled,
  })

/** The server refuses it to people without birth data, who need not be told. */
export const useHomeCast = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.homeCast(),
    queryFn: async ({ client, queryKey }): Promise<HomeCast | null> => {
      const cast = await quietApiClient.getHomeCast()
      // The cast on the page stays, but may be that of an earlier birth: after an error the next page asks again.
      if (!cast && client.getQueryData(queryKey)) throw new Error('The cast is not refreshed')
      return cast
    },
    enabled,
  })

export const useHomeSanjie = (period: SanjiePeriod = 'year', enabled = true) => {
  const isVisible = usePageVisible()
  const isGenerating = (data: HomeSanjie | undefined) => data?.status === 'generating'
  return useQuery({
    queryKey: queryKeys.homeSanjie(period),
    queryFn: async (context): Promise<HomeSanjie> => {
      const isPoll = isGenerating(context.client.getQueryData(context.queryKey))
      const reading = await clientFor(context).getHomeSanjie(period)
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

import { useQueries, useQuery } from '@tanstack/react-query'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { isNotFound } from '@/shared/HttpError.ts'
import { queryKeys } from '@/state/queryKeys.ts'

// Quiet: the pages say themselves what they can't show.

/** The gifts of the user; read anew each time the page is shown. */
export function useSentGifts() {
  const gifts = useQuery({
    queryKey: queryKeys.reportCardGifts(),
    queryFn: () => quietCommerceClient.getMyReportCardGifts(),
    refetchOnMount: 'always',
  })
  usePageShow(gifts.refetch)
  return gifts
}

export function useGiftDetail(giftId: string) {
  const gift = useQuery({
    queryKey: queryKeys.reportCardGift(giftId),
    queryFn: () => quietCommerceClient.getReportCardGiftDetail(giftId),
    enabled: giftId !== '',
    refetchOnMount: 'always',
    retry: (failures, error) => failures < 1 && !isNotFound(error),
  })
  usePageShow(() => giftId && void gift.refetch())
  return { ...gift, isMissing: giftId === '' || isNotFound(gift.error) }
}

const GIFT_CLAIM_TOKEN_FETCH_LIMIT = 10

/** Which of these gifts have a link that can be sent again. Each is asked for once. */
export const useGiftClaimTokens = (giftIds: readonly string[]): ReadonlySet<string> =>
  useQueries({
    queries: giftIds.slice(0, GIFT_CLAIM_TOKEN_FETCH_LIMIT).map(giftId => ({
      queryKey: queryKeys.giftClaimToken(giftId),
      queryFn: async () => {
        const { claimToken } = await quietCommerceClient.getReportCardGiftDetail(giftId)
        return { giftId, claimToken }
      },
      staleTime: Number.POSITIVE_INFINITY,
      retry: false,
    })),
    combine: answers => new Set(answers.flatMap(({ data }) => (data?.claimToken ? data.giftId : []))),
  })

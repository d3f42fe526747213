import { useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { queryKeys } from '../queryKeys.ts'
import { nextCursorOf } from './nextCursorOf.ts'

export const useReportCardBalance = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.reportCardBalance(),
    queryFn: () => quietCommerceClient.getMyReportCardBalance(),
    enabled,
  })

/** The reports that were unlocked with a card. */
export const useReportCardUsages = () =>
  useInfiniteQuery({
    queryKey: queryKeys.reportCardUsages(),
    queryFn: ({ pageParam: cursor }) => quietCommerceClient.getMyReportCardUsages({ cursor }),
    initialPageParam: undefined as string | undefined,
    getNextPageParam: nextCursorOf,
  })

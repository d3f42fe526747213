/*
 * Loads the user's report card usages page by page: the first request has no cursor, each later
 * one takes the cursor that `nextCursorOf` found in the last page, until there is none.
 */
import { useInfiniteQuery } from '@tanstack/react-query'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { queryKeys } from '../queryKeys.ts'
import { nextCursorOf } from './nextCursorOf.ts'

/** The reports that were unlocked with a card. */
export const useReportCardUsages = () =>
  useInfiniteQuery({
    queryKey: queryKeys.reportCardUsages(),
    queryFn: ({ pageParam: cursor }) => quietCommerceClient.getMyReportCardUsages({ cursor }),
    initialPageParam: undefined as string | undefined,
    getNextPageParam: nextCursorOf,
  })

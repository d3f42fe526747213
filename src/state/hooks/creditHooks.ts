import { useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { commerceClient, quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { CreditLedgerLine } from '@/api/commerce/creditEndpoints.ts'
import { queryKeys } from '../queryKeys.ts'
import { nextCursorOf } from './nextCursorOf.ts'

export const useCreditsSummary = () =>
  useQuery({ queryKey: queryKeys.creditsSummaryMe(), queryFn: () => commerceClient.getMyCreditsSummary() })

export const useCreditsLedger = <Line extends CreditLedgerLine>(line: Line, enabled = true) =>
  useInfiniteQuery({
    queryKey: queryKeys.creditsLedger(line),
    // Quiet: the list says itself what it couldn't load.
    queryFn: ({ pageParam: cursor }) => quietCommerceClient.getMyCreditsLedger({ line, cursor }),
    initialPageParam: undefined as string | undefined,
    getNextPageParam: nextCursorOf,
    enabled,
  })

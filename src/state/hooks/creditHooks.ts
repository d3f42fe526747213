/*
 * Reads credits, billing account, recharge settings and the credit ledger through the quiet
 * commerce client, each under its own query key. The ledger is the only one in pages: each
 * answer's cursor leads to the next request, and the first goes out without one.
 */
import { useInfiniteQuery, useQuery } from '@tanstack/react-query'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { CreditLedgerLine } from '@/api/commerce/parseCredits.ts'
import { queryKeys } from '../queryKeys.ts'
import { nextCursorOf } from './nextCursorOf.ts'

export const useCreditsSummary = () =>
  useQuery({
    queryKey: queryKeys.creditsSummaryMe(),
    queryFn: () => quietCommerceClient.getMyCreditsSummary(),
  })

/** What the account holds, for the rule that nobody may hold too much. */
export const useBillingAccount = () =>
  useQuery({
    queryKey: queryKeys.billingAccount(),
    // A query function may not resolve to undefined, so an answer without an account becomes null.
    queryFn: async () => (await quietCommerceClient.getMyBillingAccount()).account ?? null,
    refetchOnMount: 'always',
  })

export const useRechargeConfig = () =>
  useQuery({
    queryKey: queryKeys.rechargeConfig(),
    queryFn: () => quietCommerceClient.getPaymentRechargeConfig(),
  })

export const useCreditsLedger = <Line extends CreditLedgerLine>(line: Line) =>
  useInfiniteQuery({
    queryKey: queryKeys.creditsLedger(line),
    // Quiet: the list says itself what it couldn't load.
    queryFn: ({ pageParam: cursor }) => quietCommerceClient.getMyCreditsLedger({ line, cursor }),
    initialPageParam: undefined as string | undefined,
    getNextPageParam: nextCursorOf,
  })

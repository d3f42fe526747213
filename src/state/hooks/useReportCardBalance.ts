/*
 * Reads the report card balance through an endpoint that is built once, when the module loads,
 * from the quiet calls.
 */
import { useQuery } from '@tanstack/react-query'
import { quietApiCalls } from '@/api/apiClient.ts'
import { cardBalanceEndpoint } from '@/api/commerce/cardBalanceEndpoint.ts'
import { queryKeys } from '../queryKeys.ts'

const { getMyReportCardBalance } = cardBalanceEndpoint(quietApiCalls)

export const useReportCardBalance = (enabled = true) =>
  useQuery({ queryKey: queryKeys.reportCardBalance(), queryFn: () => getMyReportCardBalance(), enabled })

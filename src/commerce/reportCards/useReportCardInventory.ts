import { useQuery } from '@tanstack/react-query'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import type { ReportCardInventory } from '@/api/commerce/parseReportCardInventory.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { queryKeys } from '@/state/queryKeys.ts'

/** The cards that the user holds, read anew each time the page is shown. Null until the first answer. */
export function useReportCardInventory() {
  const { data, refetch } = useQuery({
    queryKey: queryKeys.reportCardInventory(),
    // Quiet: the page says itself that the cards can't be seen.
    queryFn: () => quietCommerceClient.getMyReportCardInventory().catch(unreadable),
    refetchOnMount: 'always',
  })
  usePageShow(refetch)
  return { read: data ?? null, refresh: refetch }
}

const unreadable = (): ReportCardInventory => ({ kind: 'unavailable', reason: 'invalid_payload' })

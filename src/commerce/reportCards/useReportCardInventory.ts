import { useQuery } from '@tanstack/react-query'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { queryKeys } from '@/state/queryKeys.ts'

/** The cards that the user holds, by type; read anew each time the page is shown. */
export function useReportCardInventory() {
  const inventory = useQuery({
    queryKey: queryKeys.reportCardInventory(),
    async queryFn() {
      // Quiet: the page says itself that the cards can't be seen.
      const read = await quietCommerceClient.getMyReportCardInventory()
      if (read.kind === 'ready') return read.types
      throw new Error(`report-card inventory is unavailable: ${read.reason}`)
    },
    refetchOnMount: 'always',
  })
  usePageShow(inventory.refetch)
  return inventory
}

export const INVENTORY_LOAD_TEXTS = {
  loadingText: '加载中…',
  failureText: '暂时看不到你的报告卡\n稍后再试',
}

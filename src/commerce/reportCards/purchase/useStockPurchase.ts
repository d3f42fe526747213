import { notifier } from '@/platform/notifier.ts'
import { queryClient } from '@/state/queryClient.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { isStockPurchaseScope } from './cardPurchaseScope.ts'
import { arrivedToast } from './cardPurchaseTexts.ts'
import { useCardSale } from './useCardSale.ts'

/** Sells cards to keep. Purchases of earlier visits are settled when the page is seen. */
export const useStockPurchase = () =>
  useCardSale({
    isResumableScope: isStockPurchaseScope,
    onFulfilled: () => void queryClient.invalidateQueries({ queryKey: queryKeys.reportCardInventory() }),
    onUnseenArrival: (cardName = '报告卡') => notifier.toast(arrivedToast(cardName)),
  })

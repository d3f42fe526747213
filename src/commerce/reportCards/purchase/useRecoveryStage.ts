import { useEffect, useState } from 'react'
import { afterTimeInFront } from '@/pagestack/appEvents.ts'
import { PAYMENT_STALL_TIMEOUT_MS } from '@/payments/sheet/PaymentSheet.tsx'
import type { CardSaleController } from './useCardSale.ts'

/** Of a purchase that was left in the middle. "stale": it takes longer than usual. */
export type RecoveryStage = 'idle' | 'confirming' | 'stale'

export function useRecoveryStage(resumed: CardSaleController['resumed']): RecoveryStage {
  const [isStalled, setIsStalled] = useState(false)
  const isOpen = resumed === 'open'
  useEffect(() => {
    setIsStalled(false)
    if (isOpen) return afterTimeInFront(PAYMENT_STALL_TIMEOUT_MS, () => setIsStalled(true))
  }, [isOpen])

  if (resumed === 'none') return 'idle'
  return resumed === 'stale' || isStalled ? 'stale' : 'confirming'
}

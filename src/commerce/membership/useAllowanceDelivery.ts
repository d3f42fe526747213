import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useState } from 'react'
import type { SubscriptionOverview } from '@/api/membershipEndpoints.ts'
import { clock } from '@/shared/clock.ts'
import { mySubscriptionQuery } from '@/state/hooks/membershipHooks.ts'

const ALLOWANCE_REFETCH_INTERVAL_MS = 2000
const ALLOWANCE_REFETCH_MAX_ATTEMPTS = 30

type DeliveryStatus = SubscriptionOverview['allowanceDeliveryStatus']

/**
 * Asks again and again while the benefits of a paid period are on their way, for a minute. Answers what the user is
 * told meanwhile: nothing more can be bought then.
 */
export function useAllowanceDelivery(status: DeliveryStatus): string | null {
  const queryClient = useQueryClient()
  const [attempts, setAttempts] = useState(0)
  const isProcessing = status === 'processing'
  const isExhausted = attempts >= ALLOWANCE_REFETCH_MAX_ATTEMPTS

  useEffect(() => {
    if (!isProcessing) return setAttempts(0)
    if (isExhausted) return
    let isCurrent = true
    const cancel = clock.after(ALLOWANCE_REFETCH_INTERVAL_MS, async () => {
      const { queryKey } = mySubscriptionQuery
      await queryClient.refetchQueries({ queryKey, exact: true })
      if (isCurrent) setAttempts(attempts + 1)
    })
    return () => {
      isCurrent = false
      cancel()
    }
  }, [isProcessing, isExhausted, attempts, queryClient])

  return allowanceDeliveryNotice(status, isExhausted)
}

function allowanceDeliveryNotice(status: DeliveryStatus, isExhausted: boolean): string | null {
  if (status === 'blocked') return '权益发放异常，请联系客服'
  if (status !== 'processing') return null
  return isExhausted ? '权益仍在处理中，可稍后回来查看' : '权益处理中'
}

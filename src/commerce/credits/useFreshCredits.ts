import { useEffect, useRef } from 'react'
import type { CreditsSummary } from '@/api/commerce/parseCredits.ts'
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { numberOf } from '@/shared/looseFields.ts'
import { useCreditsSummary } from '@/state/hooks/creditHooks.ts'

/**
 * What the user holds, asked for with each visit. `onArrival`: there is more than before, bought here or elsewhere. A
 * membership brings some, too.
 */
export function useFreshCredits(onArrival: () => void) {
  const summary = useCreditsSummary()
  usePageShow(() => void summary.refetch())
  const credits = summary.data && creditsLeft(summary.data)
  const before = useRef(credits)
  useEffect(() => {
    const isMore = before.current !== undefined && credits !== undefined && credits > before.current
    before.current = credits
    if (isMore) onArrival()
  })
  return summary
}

function creditsLeft({ subscription, nonSubscription }: CreditsSummary): number {
  const ofMembership =
    (numberOf(subscription?.totalCredits) ?? 0) - (numberOf(subscription?.usedCredits) ?? 0)
  return ofMembership + (numberOf(nonSubscription?.totalCredits) ?? 0)
}

import type { ReportCardBalance } from '@/api/commerce/parseReportCardBalance.ts'
import { useReportCardBalance } from '@/state/hooks/useReportCardBalance.ts'

/** All report cards that the user holds; null while that isn't known. */
export const useRemainingCards = () => totalRemainingCards(useReportCardBalance().data)

export function totalRemainingCards(state: ReportCardBalance | undefined): number | null {
  if (state?.kind !== 'ready') return null
  const { currentPeriod, purchased } = state.balance
  return [...(currentPeriod?.items ?? []), ...purchased].reduce(
    (total, { remaining }) => total + remaining,
    0,
  )
}

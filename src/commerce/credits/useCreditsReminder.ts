import { lowBalanceQuery } from '@/state/hooks/reminderQuery.ts'
import { useRenewalReminder } from '../membership/useRenewalReminder.ts'
import { useReminder } from './useReminder.ts'

/** The one thing that the user should know of: low credits count only where the renewal gives no cause. */
export function useCreditsReminder() {
  const renewal = useRenewalReminder()
  const lowBalance = useReminder(lowBalanceQuery, renewal.isNone)
  return { renewal, lowBalance }
}

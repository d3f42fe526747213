import { quietApiClient } from '@/api/apiClient.ts'
import { warnOfFailure } from '@/shared/warnOfFailure.ts'
import { queryClient } from '../queryClient.ts'
import { queryKeys } from '../queryKeys.ts'

/** Asks whether there is something to remind of. Without an answer there isn't: the page works all the same. */
export const reminderQuery = <Reminder>(
  queryKey: readonly string[],
  ask: () => Promise<{ reminder: Reminder | null }>,
) => ({
  queryKey,
  async queryFn(): Promise<Reminder | null> {
    try {
      return (await ask()).reminder
    } catch {
      return null
    }
  },
  // Stale then means: something was paid or changed since.
  staleTime: Number.POSITIVE_INFINITY,
})

export const lowBalanceQuery = reminderQuery(queryKeys.lowBalanceReminder(), () =>
  quietApiClient
    .getLowBalanceReminder()
    .catch(warnOfFailure('[credits] getLowBalanceReminder 失败,不出提醒条')),
)

/** Credits may come long after their payment: only then the server has nothing more to remind of. */
export const forgetReminders = () =>
  void queryClient.invalidateQueries({ queryKey: queryKeys.remindersAll() })

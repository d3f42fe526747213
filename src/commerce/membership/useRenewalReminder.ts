/*
 * Makes the renewal reminder available as a hook: one query, built when the module loads, is
 * handed to useReminder, and a failed request goes to warnOfFailure.
 */
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { warnOfFailure } from '@/shared/warnOfFailure.ts'
import { reminderQuery } from '@/state/hooks/reminderQuery.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { useReminder } from '../credits/useReminder.ts'

const renewalQuery = reminderQuery(queryKeys.renewalReminder(), () =>
  quietCommerceClient
    .getRenewalReminder()
    .catch(warnOfFailure('[subscription] getRenewalReminder 失败,不出提醒条')),
)

/** Of a renewal that is near, or went wrong. */
export const useRenewalReminder = () => useReminder(renewalQuery)

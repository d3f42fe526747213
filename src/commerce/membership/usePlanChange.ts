import { useState } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { isLeftUndone } from '@/api/failures/requestFailures.ts'
import { notifier } from '@/platform/notifier.ts'
import { mySubscriptionQuery } from '@/state/hooks/membershipHooks.ts'
import { queryClient } from '@/state/queryClient.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import { forgetMembership } from './membershipData.ts'
import type { PlanChangeDialog } from './planChangeTexts.ts'

/** What happens to the membership once the user has agreed to the dialog. */
interface PlanChange {
  dialog: PlanChangeDialog
  /** What the next period begins with. Without it the renewal is stopped. */
  schedule?: { newPlanId: string; targetOrgSkuId: string }
}

export function usePlanChange() {
  const [change, setChange] = useState<PlanChange | null>(null)
  const { isRunning, run } = useOneAtATime()

  return {
    change,
    isChanging: isRunning,
    ask: setChange,
    dismiss: () => setChange(null),
    confirm() {
      if (!change) return
      setChange(null)
      void run(() => apply(change))
    },
  }
}

async function apply(change: PlanChange) {
  try {
    await request(change)
    await forgetMembership()
  } catch (error) {
    await forgetMembership()
    if (!hasHappened(change, error)) return tellFailure(change, error)
  }
  notifier.toast(change.dialog.okToast)
}

const request = ({ schedule }: PlanChange): Promise<unknown> =>
  schedule
    ? quietCommerceClient.scheduleSubscriptionDowngrade(schedule)
    : quietCommerceClient.cancelAutoRenew()

/** The answer may have got lost on its way, though the server acted. */
function hasHappened({ schedule }: PlanChange, error: unknown): boolean {
  const overview = queryClient.getQueryData(mySubscriptionQuery.queryKey)
  if (isLeftUndone(error) || !overview) return false
  return schedule ? Boolean(overview.plan?.pending) : overview.autoRenew?.canCancel === false
}

function tellFailure({ schedule }: PlanChange, error: unknown) {
  console.warn(schedule ? '[subscription] 方案变更失败' : '[subscription] 取消自动续费失败', error)
  notifier.toast(schedule ? '变更未成功，请稍后重试' : '取消未成功，请稍后重试')
}

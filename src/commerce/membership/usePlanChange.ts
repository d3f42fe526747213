import { useRef, useState } from 'react'
import { quietCommerceClient } from '@/api/commerce/commerceClient.ts'
import { isLeftUndone } from '@/api/failures/requestFailures.ts'
import { notifier } from '@/platform/notifier.ts'
import { sleep } from '@/shared/clock.ts'
import { createStore } from '@/state/createStore.ts'
import { mySubscriptionQuery } from '@/state/hooks/membershipHooks.ts'
import { registerPersonalData } from '@/state/logout.ts'
import { queryClient } from '@/state/queryClient.ts'
import { currentSessionNumber, useSessionStore } from '@/state/sessionStore.ts'
import { forgetMembership } from './membershipData.ts'
import type { PlanChangeDialog } from './planChangeTexts.ts'

/** What happens to the membership once the user has agreed to the dialog. */
interface PlanChange {
  dialog: PlanChangeDialog
  /** What the next period begins with. Without it the renewal is stopped. */
  schedule?: { newPlanId: string; targetOrgSkuId: string }
}

/** What is on its way to the server: whoever leaves the page and comes back waits for it, too. */
const useOpenChanges = createStore(() => ({ changes: [] as PlanChange[] }), { name: 'openPlanChanges' })
registerPersonalData(() => useOpenChanges.setState({ changes: [] }))

export function usePlanChange() {
  const [change, setChange] = useState<PlanChange | null>(null)
  const isChanging = useOpenChanges(({ changes }) => changes.length > 0)
  /** A dialog that is on its way out still hears the keyboard: each is answered once. */
  const asked = useRef<PlanChange | null>(null)

  function ask(next: PlanChange | null) {
    asked.current = next
    setChange(next)
  }

  return {
    change,
    isChanging,
    ask,
    dismiss: () => ask(null),
    confirm() {
      if (!change || asked.current !== change) return
      ask(null)
      const { setState } = useOpenChanges
      setState(({ changes }) => ({ changes: [...changes, change] }))
      void apply(change).finally(() =>
        setState(({ changes }) => ({ changes: changes.filter(one => one !== change) })),
      )
    },
  }
}

async function apply(change: PlanChange) {
  const startedIn = currentSessionNumber()
  const isSamePerson = () => startedIn === currentSessionNumber()
  /** Whoever has signed out is told, too, unless somebody else reads it. */
  const tell = (text: string) =>
    void toastInTurn(() => {
      if (isSamePerson() || !useSessionStore.getState().token) notifier.toast(text)
      return sleep(READING_MS)
    })
  try {
    await requestInTurn(async () => {
      if (!isSamePerson()) throw new Error('signed out before it was sent')
      await request(change)
    })
    await forgetMembership()
  } catch (error) {
    await forgetMembership()
    if (!isSamePerson() || !hasHappened(change, error)) return tell(failureText(change, error))
  }
  tell(change.dialog.okToast)
}

/** Begins each task once the one before has ended, however that went. */
function createQueue() {
  let last: Promise<unknown> = Promise.resolve()
  return (task: () => Promise<void>): Promise<void> => {
    const done = last.then(task)
    last = done.catch(() => {})
    return done
  }
}

/** Each change begins with what the one before has made of the membership. */
const requestInTurn = createQueue()
/** Two changes may end at once: the toast of one would hide that the other has failed. */
const toastInTurn = createQueue()
const READING_MS = 2000

const request = ({ schedule }: PlanChange): Promise<unknown> =>
  schedule
    ? quietCommerceClient.scheduleSubscriptionDowngrade(schedule)
    : quietCommerceClient.cancelAutoRenew()

/** The answer may have got lost on its way, though the server acted. */
function hasHappened({ schedule }: PlanChange, error: unknown): boolean {
  const { plan, autoRenew } = queryClient.getQueryData(mySubscriptionQuery.queryKey) ?? {}
  // Who confirms twice on a slow line is refused, since the renewal is off already.
  if (isLeftUndone(error)) return !schedule && autoRenew?.status === 'off'
  return schedule ? Boolean(plan?.pending) : autoRenew?.canCancel === false
}

function failureText({ schedule }: PlanChange, error: unknown): string {
  console.warn(schedule ? '[subscription] 方案变更失败' : '[subscription] 取消自动续费失败', error)
  return schedule ? '变更未成功，请稍后重试' : '取消未成功，请稍后重试'
}

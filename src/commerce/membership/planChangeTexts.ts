import type { SubscriptionOverview } from '@/api/membershipEndpoints.ts'
import { localDayText } from '@/shared/dateTexts.ts'
import { isMemberSubscription } from '@/shared/memberTier.ts'

/** What a member is told before their plan changes. */
export interface PlanChangeDialog {
  title: string
  body: string
  ok: string
  keep: string
  /** Once it is done. */
  okToast: string
}

export const downgradeDialogModel = (current: string, target: string, date: string): PlanChangeDialog => ({
  title: `降至 ${target}`,
  body: `${current} 可用到 ${date}；下期起按 ${target} 续费。`,
  ok: '确认降档',
  keep: '不降档',
  okToast: `已改好：${date} 起按 ${target} 续费`,
})

export const switchDialogModel = (current: string, target: string, date: string): PlanChangeDialog => ({
  title: `换至 ${target}`,
  body: `${current} 可用到 ${date}；当前周期结束后生效，下期起按 ${target} 续费。`,
  ok: '确认切换',
  keep: '暂不切换',
  okToast: `已改好：${date} 起按 ${target} 续费`,
})

export const cancelAutoRenewDialogModel = (current: string, date: string): PlanChangeDialog => ({
  title: '取消自动续费',
  body: `本期已付，${current} 可以继续用到 ${date}；到期后不再扣费，届时只剩非订阅积分可用。`,
  ok: '确认取消',
  keep: '先不取消',
  okToast: `已取消自动续费，本期到 ${date} 为止`,
})

/** A change that is already decided keeps a member's others waiting. Null where there is none. */
export function pendingChangeText(overview: SubscriptionOverview | null | undefined): string | null {
  const pending = overview?.plan?.pending
  // Of a membership that has ended the server may still tell the plan.
  if (!pending || !isMemberSubscription(overview)) return null
  const date = localDayText(pending.effectiveAt) ?? '本期结束'
  return `本期已有待生效换挡:${date} 起转为${pending.skuTitle},生效后可再换挡。`
}

/*
 * Words the success view from the membership as the server reports it after the payment.
 * checkoutResult picks title and end date, resultSheet gives the texts for the renewal status, and
 * the parts are joined into one description, a line each. Where the overview lacks something, its
 * line is dropped or a more general wording is used.
 */
import type { SubscriptionOverview } from '@/api/membershipEndpoints.ts'
import { localDayText } from '@/shared/dateTexts.ts'
import { normalizeAutoRenew } from '../membership/tierCardAction.ts'

interface ResultSheet {
  tone?: 'neutral'
  title: string
  lead: string
  facts: string[]
  /** Where its button leads. */
  next: 'chat' | 'subscription'
  nextLabel: string
}

interface CheckoutResult {
  tone?: 'neutral'
  note: string
  desc?: string
  next: ResultSheet['next']
  nextLabel: string
}

/**
 * What the user has now. `overview`: as the server says after the payment; null where it couldn't be asked. Until then
 * only what was paid is certain.
 */
export function checkoutResult(
  overview: SubscriptionOverview | null | undefined,
  { productName, providerName }: { productName: string; providerName?: string },
): CheckoutResult {
  // Compares with undefined on purpose: null means that the server couldn't be asked, and goes on
  // below with what the payment alone tells.
  if (overview === undefined)
    return { tone: 'neutral', note: productName, next: 'subscription', nextLabel: '返回订阅' }
  const { plan, subscription, autoRenew } = overview ?? {}
  const title = plan?.skuTitle || productName
  // The plan's end goes before the subscription's, which is used only when the plan gives no day.
  const endText = localDayText(plan?.currentPeriodEnd) ?? localDayText(subscription?.currentPeriodEnd)
  const {
    tone,
    title: note,
    lead,
    facts,
    next,
    nextLabel,
  } = resultSheet(normalizeAutoRenew(autoRenew).status, title, endText)
  // A pending change takes the place of the line that calls the tier active, and the provider goes
  // with it. If its date gives no day, the text says 本期结束 instead.
  const pending = plan?.pending
  const planLine = pending
    ? `已换挡 · ${localDayText(pending.effectiveAt) ?? '本期结束'} 起转为${pending.skuTitle}`
    : `${title} · 已生效${providerName ? ` · 提供方 ${providerName}` : ''}`
  // The lead may itself hold a line break. A missing end date leaves an empty value here, which
  // the filter removes.
  const lines = [lead, ...facts, planLine, endText && `会员有效期至 ${endText}`]
  return { tone, note, desc: lines.filter(Boolean).join('\n'), next, nextLabel }
}

/**
 * The renewal status alone chooses the sheet; the end date only changes the lead. There is no
 * default case, so under strict null checks a new status won't compile until it has its texts.
 */
function resultSheet(
  renewal: 'off' | 'pending' | 'active',
  title: string,
  endText: string | null,
): ResultSheet {
  switch (renewal) {
    case 'active':
      return {
        title: '自动续费已开通',
        lead: '下次扣费信息稍后同步',
        facts: ['扣费前会提前提醒', '扣费成功后,本期结束时发放新周期积分', '可在订阅页随时取消'],
        next: 'chat',
        nextLabel: '完成',
      }
    case 'off':
      return {
        tone: 'neutral',
        title: '本期已开通',
        lead: endText
          ? `自动续费尚未开通\n${title}可用到${endText},到期后不会扣费`
          : '自动续费尚未开通,本期权益不受影响',
        facts: ['本期权益和积分不受影响'],
        next: 'subscription',
        nextLabel: '返回订阅',
      }
    // The membership is paid, but whether it renews isn't settled; so the button leads to the
    // subscriptions and not to the chat.
    case 'pending':
      return {
        title: '支付成功',
        lead: endText ? `${title}已开通,本期可用至${endText}` : `${title}已开通`,
        facts: [
          '本期权益和积分已经生效',
          '自动续费是否开启，以微信的签约结果为准',
          '正在刷新,无需再次发起签约',
        ],
        next: 'subscription',
        nextLabel: '返回订阅',
      }
  }
}

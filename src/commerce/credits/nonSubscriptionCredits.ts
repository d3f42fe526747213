/*
 * Prepares the credits held outside a membership: a total, one row per kind in a fixed order, and
 * the sentence on the order of spending. Only the free credits get a note on expiry, which
 * expiryAnnotation works out from their dates.
 */
import type { CreditsSummary } from '@/api/commerce/parseCredits.ts'
import { monthDayText } from '@/shared/dateTexts.ts'
import { DEDUCTION_ORDER_TEXT, DEDUCTION_ORDER_TITLE } from './aboutCreditsTexts.ts'
import { groupCreditDigits } from './creditTexts.ts'

export const DEDUCTION_ORDER_SENTENCE = `${DEDUCTION_ORDER_TITLE}：${DEDUCTION_ORDER_TEXT}。`

/** Credits that came without a membership. */
export function nonSubscriptionCredits({ nonSubscription }: CreditsSummary) {
  // With no data at all each kind is undefined, and the defaults of row make it "0" instead of
  // dropping the row.
  const { freeSubsidy, recharge, referral } = nonSubscription?.byType ?? {}
  const row = (label: string, credits = '0', annotation: string | null = null) => ({
    label,
    annotation,
    amountText: groupCreditDigits(credits),
  })
  return {
    totalText: groupCreditDigits(nonSubscription?.totalCredits ?? '0'),
    tipRows: [
      row('免费赠送', freeSubsidy?.credits, expiryAnnotation(freeSubsidy?.expiries ?? [])),
      row('购买积分', recharge?.credits),
      row('邀请好友奖励', referral?.credits),
    ],
    orderSentence: DEDUCTION_ORDER_SENTENCE,
  }
}

/** When the first of them run out; null when none does. */
export function expiryAnnotation(expiries: readonly { expiresAt: string }[]): string | null {
  // Entries without a readable day go before the sort, as a NaN time would make its comparisons
  // meaningless. From then on day texts are compared, so morning and evening of 4/02 are one day,
  // while 4/10 and 3/31 give "3/31 部分到期".
  const days = expiries
    .map(({ expiresAt }) => ({ timeMs: Date.parse(expiresAt), day: monthDayText(expiresAt) }))
    .filter(({ day }) => day !== null)
    .sort((a, b) => a.timeMs - b.timeMs)
    .map(({ day }) => day)
  const [first] = days
  if (!first) return null
  return days.every(day => day === first) ? `${first} 前有效` : `${first} 部分到期`
}

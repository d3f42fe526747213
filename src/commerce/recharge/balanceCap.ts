import type { BillingAccount } from '@/api/commerce/creditEndpoints.ts'
import { formatCreditAmount, toDigitString } from '@/shared/money.ts'
import { isPositiveIntegerText } from '@/shared/values.ts'

/** Everything that the account holds. */
export function accountCreditsTotal(account: BillingAccount | null | undefined): bigint {
  const { balance, balanceCredits = balance, expiringBalance, subscriptionCredits } = account ?? {}
  const { expiringCredits = expiringBalance } = account ?? {}
  return [balanceCredits, expiringCredits, subscriptionCredits]
    .map(credits => BigInt(toDigitString(credits)))
    .reduce((sum, credits) => sum + credits, 0n)
}

/** Who holds more than the cap can't buy any more for now; exactly the cap is no problem. */
export const isOverBalanceCap = (account: BillingAccount | null | undefined, cap: string | undefined) =>
  isPositiveIntegerText(cap) && accountCreditsTotal(account) > BigInt(cap)

export const balanceCapText = (cap: string) => `积分余额已超 ${formatCreditAmount(cap)}，暂不能购买`

import type { BillingAccount } from '@/api/commerce/creditEndpoints.ts'
import { formatCreditAmount } from '@/shared/money.ts'
import { isPositiveIntegerText } from '@/shared/values.ts'

/** Credits as the server sends them: as a number, or as text that may be grouped. */
export function toDigitString(credits: unknown): string {
  if (typeof credits === 'number')
    return credits >= 1 && credits < Infinity ? String(BigInt(Math.floor(credits))) : '0'
  if (typeof credits !== 'string') return '0'
  return credits.replace(/[^0-9]/g, '').replace(/^0+/, '') || '0'
}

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

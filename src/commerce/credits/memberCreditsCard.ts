/*
 * Builds the data of the membership credits card in one of two shapes, told apart by kind. Without
 * a subscription it invites the user to open one, naming a price where a usable one was passed in.
 * With one it shows how much of the period's credits is used.
 */
import type { CreditsSummary } from '@/api/commerce/parseCredits.ts'
import { monthDayText } from '@/shared/dateTexts.ts'
import { isPositiveCount } from '@/shared/values.ts'
import { formatMonthlyFrom, priceCentsText } from '../priceTexts.ts'
import { creditWanText } from './creditTexts.ts'

interface MonthlyPrice {
  cents: number
  currency: string
}

type CheapestMonthlyPrice = number | { cents: number; currency?: string } | null | undefined

/**
 * A bare number is taken as cents in CNY: 990 becomes { cents: 990, currency: 'CNY' }. Zero, a
 * negative number, null and undefined give null.
 */
export function normalizeMonthlyPrice(price: CheapestMonthlyPrice): MonthlyPrice | null {
  if (typeof price === 'number') return price > 0 ? { cents: price, currency: 'CNY' } : null
  return price && isPositiveCount(price.cents)
    ? { cents: price.cents, currency: price.currency ?? 'CNY' }
    : null
}

export type MemberCreditsCard =
  | { kind: 'none'; ctaSub: string; ctaLabel: string }
  | {
      kind: 'active'
      planLabel: string
      pillLabel: string
      usedPct: number
      usedPctText: string
      usedWanText: string
      totalWanText: string
      expiryLine: string | null
    }

/** The credits of the membership's current period, or the way to a membership. */
export function memberCreditsCard(
  { subscription, memberTier }: CreditsSummary,
  cheapestMonthlyPrice?: CheapestMonthlyPrice,
): MemberCreditsCard {
  // The subscription alone decides between the shapes; memberTier only picks the pill's label
  // further down.
  if (!subscription) {
    const price = normalizeMonthlyPrice(cheapestMonthlyPrice)
    const from = price && ` · ${formatMonthlyFrom(priceCentsText(price.cents), price.currency)}`
    return { kind: 'none', ctaSub: '额度更足，聊得尽兴', ctaLabel: `开通会员${from ?? ''}` }
  }
  const { planName = '', totalCredits, usedCredits, periodEnd } = subscription
  // The counts are strings. Text that isn't a number becomes NaN here, which usedPercentage turns
  // into 0.
  const usedPct = usedPercentage(Number(usedCredits), Number(totalCredits))
  const resetDay = monthDayText(periodEnd)
  return {
    kind: 'active',
    planLabel: planName,
    pillLabel: memberTier === 'pro' ? '管理' : '升级',
    usedPct,
    usedPctText: `${usedPct}%`,
    usedWanText: creditWanText(usedCredits),
    totalWanText: creditWanText(totalCredits),
    expiryLine: resetDay && `${resetDay} 到期重置`,
  }
}

/**
 * `!(total > 0)` also catches NaN, which `total <= 0` would let through. 12345 of 100000 gives 12,
 * and 200000 of 100000 gives 200, cut to 100.
 */
function usedPercentage(used: number, total: number): number {
  if (!(total > 0) || Number.isNaN(used)) return 0
  return Math.min(100, Math.max(0, Math.round((used / total) * 100)))
}

export type MemberTier = 'free' | 'basic' | 'plus' | 'pro'

export const MEMBER_SUBSCRIPTION_STATUSES = ['trialing', 'active', 'pending_cancel'] as const

export const SLOT_TIERS: Readonly<Partial<Record<string, MemberTier>>> = {
  subscription_pro: 'pro',
  subscription_plus: 'plus',
  subscription_basic: 'basic',
}

/** The parts of the subscription answer that decide the tier. */
interface TierSource {
  subscription?: { status?: string | null } | null
  plan?: { slot?: string | null } | null
}

export function isMemberSubscription(overview?: TierSource | null): boolean {
  const status = overview?.subscription?.status
  return MEMBER_SUBSCRIPTION_STATUSES.some(member => member === status)
}

/** A member of a plan that this client doesn't know has no tier to show. */
export function memberTierOf(overview?: TierSource | null): MemberTier | null {
  if (!isMemberSubscription(overview)) return 'free'
  const slot = overview?.plan?.slot
  return (slot && Object.hasOwn(SLOT_TIERS, slot) && SLOT_TIERS[slot]) || null
}

/** They would be sold what they hold already, or a lower tier, at the full price. */
export function isTierUnclear(overview?: TierSource | null): boolean {
  const isStatusMissing = overview?.subscription && !overview.subscription.status
  return Boolean(isStatusMissing) || memberTierOf(overview) === null
}

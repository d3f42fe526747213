/**
 * Turns the error code and variables of a failed turn into a purchase offer. The code, the
 * precheck flag and the tier must all fit before an offer is built; the amounts never prevent one,
 * since unreadable digits become '0'.
 */
export const BILLING_QUOTA_EXCEEDED = 'BILLING_QUOTA_EXCEEDED'

/** What the user holds when the credits run out, and the offer that helps. */
export const QUOTA_TIERS = { none: 'none', low: 'low', max: 'max' } as const
export type QuotaTier = keyof typeof QUOTA_TIERS

const PRIMARY_ACTIONS = { none: 'subscribe', low: 'upgrade', max: 'recharge' } as const

export interface QuotaUpsell {
  tier: QuotaTier
  primaryAction: (typeof PRIMARY_ACTIONS)[QuotaTier]
  secondaryAction: 'recharge' | null
  estimatedCredits: string
  availableCredits: string
}

/** The purchase offer for a failed turn; nothing when the failure isn't about credits. */
export function quotaUpsellFromPrecheck(
  errorCode: string | undefined,
  errorVars: Readonly<Record<string, string>> | undefined,
): QuotaUpsell | null {
  const { precheckWouldBlock, precheckIdentityTier: tier } = errorVars ?? {}
  // The variables are strings, so the flag is compared with 'true'; a mere truth test would let
  // 'false' through. The tier check also narrows the type for the lookup below.
  if (errorCode !== BILLING_QUOTA_EXCEEDED || precheckWouldBlock !== 'true' || !isQuotaTier(tier)) return null
  return {
    tier,
    primaryAction: PRIMARY_ACTIONS[tier],
    secondaryAction: tier === 'max' ? null : 'recharge',
    estimatedCredits: normalizeDigitString(errorVars?.precheckEstimatedCredits),
    availableCredits: normalizeDigitString(errorVars?.precheckAvailableCredits),
  }
}

/**
 * Own keys only, so that an inherited name such as 'toString' isn't taken for a tier.
 */
const isQuotaTier = (tier: string | undefined): tier is QuotaTier =>
  tier !== undefined && Object.hasOwn(QUOTA_TIERS, tier)

export function normalizeDigitString(value: unknown): string {
  // The lookahead keeps the last digit: '00120' becomes '120' and '000' becomes '0'. The amount
  // stays a string, so long numbers lose no precision.
  return typeof value === 'string' && /^[0-9]+$/.test(value) ? value.replace(/^0+(?=[0-9])/, '') : '0'
}

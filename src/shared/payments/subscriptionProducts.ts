/*
 * Names the subscription tiers with their labels and terms, and tells a tier's product type from
 * an upgrade or a renewal.
 */
import { isOneOf } from '../values.ts'

export const SUBSCRIPTION_SLOTS = ['subscription_basic', 'subscription_plus', 'subscription_pro'] as const
export type SubscriptionSlot = (typeof SUBSCRIPTION_SLOTS)[number]

export const subscriptionTierLabels: Readonly<Record<SubscriptionSlot, string>> = {
  subscription_basic: 'Basic',
  subscription_plus: 'Plus',
  subscription_pro: 'Pro',
}

/** Taken where an offer names no term. */
export const SLOT_DEFAULT_CYCLE_MONTHS: Readonly<Record<SubscriptionSlot, number>> = {
  subscription_basic: 1,
  subscription_plus: 1,
  subscription_pro: 1,
}

export const UPGRADE_PRODUCT_TYPE = 'subscription_upgrade'
export const RENEWAL_PRODUCT_TYPE = 'subscription_renewal'

/**
 * Narrow: takes the three listed tiers only, so a value that passes can index the tables above.
 */
export const isSubscriptionSlot = (value: unknown): value is SubscriptionSlot =>
  isOneOf(SUBSCRIPTION_SLOTS, value)

export const isUpgradeProductType = (value: unknown) => value === UPGRADE_PRODUCT_TYPE

/** True for tiers that this client doesn't know yet, too. */
export function isSubscriptionProductType(productType: string | null | undefined): boolean {
  // Both change types fit the pattern below, so they are ruled out first: 'subscription_upgrade'
  // gives false, 'subscription_max' true.
  const isChange = productType === UPGRADE_PRODUCT_TYPE || productType === RENEWAL_PRODUCT_TYPE
  return !isChange && /^subscription_[a-z0-9_]+$/.test(productType ?? '')
}

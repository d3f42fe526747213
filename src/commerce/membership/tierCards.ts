import type { OrgSku } from '@/api/commerce/parseOrgSkuListing.ts'
import type { SubscriptionOverview } from '@/api/membershipEndpoints.ts'
import { isMemberSubscription } from '@/shared/memberTier.ts'
import { isSubscriptionSlot, type SubscriptionSlot } from '@/shared/payments/subscriptionProducts.ts'
import { SLOT_FALLBACK_RANKS, type TierOffer } from './tierOffers.ts'

/** A tier with the terms that it is sold for. */
export interface TierCard extends Pick<OrgSku, 'reportAllowance' | 'reportAllowanceValueAmount'> {
  slot: SubscriptionSlot
  name: string
  rank: number
  monthlyCredits: string | null
  /** The shortest first. */
  terms: TierOffer[]
  /** The one that is shown. Null where a member's own isn't sold any more. */
  term: TierOffer | null
}

/** The tier that the member holds. */
export interface CurrentTier {
  slot: SubscriptionSlot
  name: string
  rank: number
  months: number
}

/** Which term the user has chosen of each tier. */
export type TermSelections = Readonly<Partial<Record<SubscriptionSlot, string>>>

/** `offers`: the lowest tier and the shortest term first. */
export function groupTierCards(offers: readonly TierOffer[]): TierCard[] {
  const slots = [...new Set(offers.map(({ slot }) => slot))]
  return slots.flatMap(slot => {
    const terms = offers.filter(offer => offer.slot === slot)
    const term = termOf(terms, 1) ?? terms[0]
    if (!term) return []
    const { title: name, rank, monthlyCredits, reportAllowance, reportAllowanceValueAmount } = term
    return { slot, name, rank, monthlyCredits, reportAllowance, reportAllowanceValueAmount, terms, term }
  })
}

const termOf = (terms: readonly TierOffer[], months: number | undefined) =>
  terms.find(term => term.months === months)

const MEMBERSHIP_TERMS = [1, 3, 12]

export function resolveCurrentTier(
  overview: SubscriptionOverview | undefined,
  cards: readonly TierCard[],
): CurrentTier | null {
  const { slot, skuTitle = '', months = 1 } = overview?.plan ?? {}
  if (!isMemberSubscription(overview) || !isSubscriptionSlot(slot)) return null
  const card = cards.find(one => one.slot === slot)
  return {
    slot,
    name: card?.name ?? (skuTitle.trim() || slot),
    rank: card?.rank ?? SLOT_FALLBACK_RANKS[slot],
    months: MEMBERSHIP_TERMS.includes(months) ? months : 1,
  }
}

/** A member always finds their own tier, also one that is no longer sold. */
export function withHistoricalTier(cards: readonly TierCard[], current: CurrentTier | null): TierCard[] {
  if (!current || cards.some(({ slot }) => slot === current.slot)) return [...cards]
  const { slot, name, rank } = current
  return [{ slot, name, rank, monthlyCredits: null, terms: [], term: null }, ...cards]
}

/**
 * Tiers are compared for the member's own term until the user chooses another. Where theirs isn't sold any more, their
 * own tier shows none: with another it would read as something that they don't have.
 */
export function applyTermSelections(
  cards: readonly TierCard[],
  selections: TermSelections,
  current: CurrentTier | null,
): TierCard[] {
  return cards.map(card => {
    const { terms, slot } = card
    const chosen = terms.find(({ orgSkuId }) => orgSkuId === selections[slot])
    const usual = slot === current?.slot ? null : card.term
    return { ...card, term: chosen ?? termOf(terms, current?.months) ?? usual }
  })
}

/** Without the terms that aren't sold any more. */
export const soldSelections = (cards: readonly TierCard[], selections: TermSelections): TermSelections =>
  Object.fromEntries(
    cards.flatMap(({ slot, terms }) => {
      const chosen = terms.find(({ orgSkuId }) => orgSkuId === selections[slot])
      return chosen ? [[slot, chosen.orgSkuId]] : []
    }),
  )

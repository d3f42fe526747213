import type { UpgradeQuote } from '@/api/commerce/normalizeUpgradeQuote.ts'
import type { AutoRenewRecord } from '@/api/membershipEndpoints.ts'
import { reportGateForTier } from './reportUnlockTier.ts'
import { type TierCardAction, tierCardAction } from './tierCardAction.ts'
import type { CurrentTier, TierCard } from './tierCards.ts'
import { type PriceDisplay, tierPriceDisplay, upgradePriceDisplay } from './tierTexts.ts'

/** What decides how a tier is offered, besides the tier itself. */
export interface TierSituation {
  current: CurrentTier | null
  /** When the membership ends. */
  expiryMd: string | null
  autoRenew?: AutoRenewRecord
  quote?: UpgradeQuote
  isFirstPurchase: boolean
  /** The report that the user wants to open with it. */
  reportType?: string
  /** Why nothing more can be bought while the benefits of a payment are on their way. */
  deliveryNotice: string | null
  canBuy: boolean
  canChange: boolean
}

export interface TierView {
  card: TierCard
  /** The user's own tier, whichever term is shown. */
  isOwn: boolean
  /** It can be had for another term, too. */
  hasOtherTerms: boolean
  action: TierCardAction
  price: PriceDisplay
  buttonLabel: string
  /** The button does nothing. */
  isInert: boolean
  /** Takes the button's place. */
  lockText: string | null
  /** Why it doesn't help with the report. */
  gateNote?: string
}

export function tierView(card: TierCard, situation: TierSituation): TierView {
  const { current, quote, isFirstPurchase, reportType, deliveryNotice, canBuy, canChange } = situation
  const isOwn = card.slot === current?.slot
  const action = tierCardAction(card, situation, quote)
  const gate = reportGateForTier(card, reportType, current?.rank)
  const isPurchase = action.kind === 'subscribe' || action.kind === 'upgrade'
  const isPossible = isPurchase
    ? canBuy && card.monthlyCredits !== null
    : canChange && Boolean(card.term?.planId)
  return {
    card,
    isOwn,
    hasOtherTerms: isOwn ? card.terms.some(({ months }) => months !== current.months) : card.terms.length > 1,
    action,
    price:
      action.kind === 'upgrade' && quote
        ? upgradePriceDisplay(quote)
        : tierPriceDisplay(card, isFirstPurchase),
    buttonLabel: gate?.buttonLabel ?? action.label,
    isInert: gate !== null || action.look === 'disabled' || !isPossible,
    lockText: isPurchase ? deliveryNotice : null,
    gateNote: gate?.note,
  }
}

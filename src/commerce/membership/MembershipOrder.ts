/*
 * Builds what the cashier needs to sell a membership: the SKU, the payment intent and the texts
 * before and after paying. There is one builder for a first or further term and one for moving up
 * a tier, and both give the same shape, so the code that takes the payment needn't tell them
 * apart. isMembershipScope recognises payment scopes that belong to memberships.
 */
import type { UpgradeQuote } from '@/api/commerce/normalizeUpgradeQuote.ts'
import type { MinorAmount } from '@/shared/payments/MinorAmount.ts'
import type { PaymentIntent } from '@/shared/payments/PaymentIntent.ts'
import { creditWanText } from '../credits/creditTexts.ts'
import { formatPriceWithSymbol, formatPriceYuan, priceCentsText } from '../priceTexts.ts'
import type { TierCard } from './tierCards.ts'
import type { TierOffer } from './tierOffers.ts'
import { firstMonthPriceCents, laterMonthsText } from './tierTexts.ts'

/** A membership that is being bought, with what its user is told. */
export interface MembershipOrder {
  tierName: string
  orgSkuId: string
  intent: PaymentIntent
  /** What the price is for. */
  noteText(price: MinorAmount): string
  successLine: string
  doneToast: string
}

/** One payment for one term: it never renews itself. */
export function subscribeOrder(
  { name, monthlyCredits }: TierCard,
  term: TierOffer,
  isFirstPurchase: boolean,
): MembershipOrder {
  const { orgSkuId, months, termLabel, priceCents, currency } = term
  // The fallback note: one month is named as a single purchase, a longer term by its label.
  const termNote = months === 1 ? `仅购买一个月 · ${name}` : `${termLabel} · ${name}`
  return {
    tierName: name,
    orgSkuId,
    intent: { intentType: 'subscription_start', orgSkuId, purchaseMode: 'one_time' },
    // The price is passed in when the note is drawn. With a first-month price the note names that
    // price and then priceCents, the regular price, for the later months; otherwise it is termNote
    // and the price goes unused.
    noteText: price =>
      firstMonthPriceCents(term, isFirstPurchase)
        ? `开通 ${name} · 首月 ${priceText(price)} · ${laterMonthsText(priceCents, currency)}`
        : termNote,
    successLine: `已开通 ${name}${allowanceText(monthlyCredits)}`,
    doneToast: `已开通 ${name}`,
  }
}

/** The rest of the current tier is taken off the price. */
export function upgradeOrder(
  { name, monthlyCredits }: TierCard,
  { orgSkuId }: TierOffer,
  { residualCents, currency }: UpgradeQuote,
  subscriptionId: string,
): MembershipOrder {
  // False when nothing is left of the current tier, so the note ends after 首期 instead of naming a
  // deduction of zero.
  const deduction =
    residualCents > 0 && ` · 已抵扣 ${formatPriceYuan(priceCentsText(residualCents), currency)}`
  // Unlike a new subscription, an upgrade names the running subscription next to the SKU it moves
  // to.
  return {
    tierName: name,
    orgSkuId,
    intent: { intentType: 'subscription_upgrade', subscriptionId, targetOrgSkuId: orgSkuId },
    noteText: () => `升级 ${name} · 首期${deduction || ''}`,
    successLine: `已升级 ${name}${allowanceText(monthlyCredits)}`,
    doneToast: `已升级 ${name}`,
  }
}

const priceText = ({ amountMinor, currency }: MinorAmount) =>
  formatPriceWithSymbol(priceCentsText(Number(amountMinor)), currency)

/**
 * Begins with its own separator, so that a tier without credits adds nothing at all to the success
 * line.
 */
const allowanceText = (credits: string | null) => (credits ? ` · 本月额度 ${creditWanText(credits)}` : '')

/** "subscription:" comes from earlier versions of the app. */
export const isMembershipScope = (scope: string) => /^subscription(_start|_upgrade)?:/.test(scope)

/*
 * Builds the wording of a tier's card from what the server sells: benefits, credits, price,
 * footnote and gift cards. Amounts come in as cents and become text only here, through the shared
 * price formatters. The price and its footnote both ask `firstMonthPriceCents` whether the first
 * month is cheaper, so they can't disagree. A card without a term still gets texts, since a
 * member's own tier may no longer be sold.
 */
import type { UpgradeQuote } from '@/api/commerce/normalizeUpgradeQuote.ts'
import { ALLOWANCE_REPORT_TYPES } from '@/api/commerce/parseReportAllowance.ts'
import { currencySymbol } from '@/shared/money.ts'
import { type SubscriptionSlot, subscriptionTierLabels } from '@/shared/payments/subscriptionProducts.ts'
import { isPositiveCount, isPositiveIntegerText } from '@/shared/values.ts'
import { REPORT_CARD_NAMES } from '@/ui/reportCard/reportCardNames.ts'
import { creditWanText } from '../credits/creditTexts.ts'
import { formatPriceWithSymbol, priceCentsText } from '../priceTexts.ts'
import type { TierCard } from './tierCards.ts'

export const SUBSCRIPTION_TERMS_NOTE = '订阅积分与赠送报告卡当期有效，到期清零'
export const AUTO_RENEW_NOTE = '自动续费可随时关闭，不影响已支付的本期权益'
export const PURCHASE_UNAVAILABLE_TEXT = '当前暂不可购买'
export const MEMBERSHIP_HELD_TEXT = '会员已开通'
export const CATALOG_CHANGED_TEXT = '商品信息已变化，请刷新后重试'

/** What each tier is for, for a visitor who can't see prices yet. */
export function tierBenefits(slot: SubscriptionSlot, persona: string): string[] {
  // Plus and pro name the tier below by its shared label instead of repeating its benefits.
  switch (slot) {
    case 'subscription_basic':
      return [`与${persona}日常问答、随时倾谈`, '基础解读']
    case 'subscription_plus':
      return [
        `含「${subscriptionTierLabels.subscription_basic}」全部权益`,
        '深度解读全本',
        '往期报告随时回看',
        '回应更快,高峰不等待',
      ]
    case 'subscription_pro':
      return [
        `含「${subscriptionTierLabels.subscription_plus}」全部权益`,
        '全部术数通行,新法先享',
        '专属长文报告与复盘',
      ]
  }
}

export function tierCreditsLine({ term, monthlyCredits }: TierCard): string {
  if (monthlyCredits) return `${creditWanText(monthlyCredits)}积分`
  // A tier on sale has to bring credits, so their absence is shown as a configuration error. A
  // held tier that isn't sold any more has neither credits nor a term and gets the neutral text.
  return term ? '配置异常' : '会员权益'
}

export interface PriceDisplay {
  /** With its currency. */
  amount?: string
  unit: string
  /** What it costs without the promotion. */
  struck?: string
}

const TERM_UNITS = new Map([
  [3, '/季'],
  [12, '/年'],
])

/**
 * With a regular price of 3990 and a first price of 1990, a first purchase shows 1990 for the
 * first month and strikes 3990; anyone else sees 3990 per month with nothing struck.
 */
export function tierPriceDisplay({ term }: TierCard, isFirstPurchase: boolean): PriceDisplay {
  if (!term) return { unit: '已开通' }
  const { months, priceCents, campaignPriceCents, currency } = term
  const firstPriceCents = firstMonthPriceCents(term, isFirstPurchase)
  // `normalizeTierOffer` drops the campaign price wherever a first price exists, so a former
  // member doesn't fall through to a campaign here.
  const promoCents = firstPriceCents ?? campaignPriceCents
  const price = (cents: number) => formatPriceWithSymbol(priceCentsText(cents), currency)
  return {
    amount: price(promoCents ?? priceCents),
    unit: firstPriceCents === null ? (TERM_UNITS.get(months) ?? '/月') : '首月',
    ...(promoCents !== null && { struck: price(priceCents) }),
  }
}

/** Null for whoever pays the regular price. */
export const firstMonthPriceCents = (term: TierCard['term'], isFirstPurchase: boolean) =>
  (isFirstPurchase && term?.months === 1 && term.firstPurchasePriceCents) || null

/**
 * With a difference of 4000 cents of which 3000 are payable, 3000 is shown and 4000 struck. Where
 * nothing is deducted, nothing is struck.
 */
export function upgradePriceDisplay({ payableDiffCents, diffCents, currency }: UpgradeQuote): PriceDisplay {
  const price = (cents: number) => formatPriceWithSymbol(priceCentsText(cents), currency)
  return {
    amount: price(payableDiffCents),
    // Else it reads like the price of every month.
    unit: '首期',
    ...(payableDiffCents < diffCents && { struck: price(diffCents) }),
  }
}

export const laterMonthsText = (priceCents: number, currency: string) =>
  `次月起 ${currencySymbol(currency)}${priceCentsText(priceCents)}/月 · 可随时取消`

export const firstPurchaseFootnote = ({ term }: TierCard, isFirstPurchase: boolean): string | null =>
  term && firstMonthPriceCents(term, isFirstPurchase) ? laterMonthsText(term.priceCents, term.currency) : null

/** The report cards that come with each month; null where none do. */
export function giftCardAllowanceLine({ reportAllowance, reportAllowanceValueAmount, term }: TierCard) {
  // An unstated allowance and one of zero cards both give no line.
  if (!reportAllowance) return null
  const counts = ALLOWANCE_REPORT_TYPES.map(type => ({ type, count: reportAllowance[type] }))
  const total = counts.reduce((sum, { count }) => sum + count, 0)
  if (total === 0) return null
  // The worth arrives as text. Anything but a positive whole number becomes 0, which leaves the
  // worth out but keeps the count.
  const worthCents = isPositiveIntegerText(reportAllowanceValueAmount)
    ? Number(reportAllowanceValueAmount)
    : 0
  const worth =
    isPositiveCount(worthCents) &&
    `，价值 ${formatPriceWithSymbol(priceCentsText(worthCents), term?.currency)}`
  const included = counts.filter(({ count }) => count > 0)
  // Reached only when some other card is included, so the missing one is named beside those that
  // come.
  const withoutBazi = reportAllowance.bazi === 0 ? `（不含${REPORT_CARD_NAMES.bazi}）` : ''
  return {
    prefix: '送',
    headline: `每月赠 ${total} 张报告卡${worth || ''}`,
    detail:
      included.map(({ type, count }) => `${REPORT_CARD_NAMES[type]} ${count}`).join(' · ') + withoutBazi,
  }
}

/*
 * Turns ledger entries from the server into rows of ready text, with one function for grants and
 * one for subscription payments. Both look up codes in the maps and put the known pieces together
 * with joinParts, so a missing piece leaves no stray separator.
 */
import type { GrantLedgerEntry, SubscriptionLogEntry } from '@/api/commerce/parseCredits.ts'
import { monthDayText, paddedMonthDayText } from '@/shared/dateTexts.ts'
import { formatPriceWithSymbol, priceCentsText } from '../priceTexts.ts'
import { groupCreditDigits } from './creditTexts.ts'

export interface CreditLedgerRow {
  id: string
  typeLabel: string
  metaText: string
  amountText: string
  /** Credits come in; payments go out in plain ink. */
  amountTone: 'cinnabar' | 'ink'
}

export const GRANT_LEDGER_FOOTER = '只记入账 · 消耗不逐条列'
export const SUBSCRIPTION_LOG_FOOTER = '每期发放当月订阅积分 · 到期清零'

/**
 * A source without an entry here, such as signup or promotion, reads 免费赠送.
 */
const GRANT_SOURCE_LABELS = new Map([
  ['referral', '邀请好友奖励'],
  ['recharge', '购买'],
  ['subscription', '订阅积分'],
])
const GRANT_SOURCE_NOTES = new Map([
  ['signup', '注册'],
  ['promotion', '活动'],
])
const SUBSCRIPTION_EVENT_LABELS = new Map([
  ['open', '开通'],
  ['renew', '自动续费'],
  ['upgrade', '升级'],
])

/**
 * Drops null, undefined, false and empty text first: '03/03', undefined and '4/02 前有效' become
 * "03/03 · 4/02 前有效".
 */
const joinParts = (...parts: (string | null | undefined | false)[]) => parts.filter(Boolean).join(' · ')

export function grantLedgerRow(entry: GrantLedgerEntry): CreditLedgerRow {
  const { id, source, credits, createdAt, expiresAt, amountPaidCents } = entry
  // Only a recharge can show a paid amount. For other sources it counts as 0, which the test for
  // more than 0 below leaves out.
  const paidCents = source === 'recharge' ? (amountPaidCents ?? 0) : 0
  const lastDay = monthDayText(expiresAt)
  return {
    id,
    typeLabel: GRANT_SOURCE_LABELS.get(source) ?? '免费赠送',
    metaText: joinParts(
      paddedMonthDayText(createdAt),
      GRANT_SOURCE_NOTES.get(source),
      paidCents > 0 && `实付 ${priceCentsText(paidCents)} 元`,
      lastDay && `${lastDay} 前有效`,
    ),
    amountText: `+${groupCreditDigits(credits)}`,
    amountTone: 'cinnabar',
  }
}

/**
 * A kind without a label is shown as it came. A missing amount gives an empty text, whereas 0
 * still goes through the price formatter.
 */
export function subscriptionLogRow(entry: SubscriptionLogEntry): CreditLedgerRow {
  const { id, kind, planName, createdAt, amountPaidCents, currency } = entry
  return {
    id,
    typeLabel: joinParts(SUBSCRIPTION_EVENT_LABELS.get(kind) ?? kind, planName),
    metaText: paddedMonthDayText(createdAt) ?? '',
    amountText:
      amountPaidCents === undefined ? '' : formatPriceWithSymbol(priceCentsText(amountPaidCents), currency),
    amountTone: 'ink',
  }
}

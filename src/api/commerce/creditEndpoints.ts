import type { ApiCalls } from '../apiCalls.ts'
import { parseCreditLedgerPage, parseCreditsSummary, parseRenewalReminder } from './parseCredits.ts'

/** All amounts of credits are digits. */
export interface CreditsSummary {
  memberTier?: string
  subscription?: {
    planName?: string
    totalCredits: string
    usedCredits: string
    periodEnd: string
  } | null
  nonSubscription?: {
    totalCredits: string
    byType?: {
      freeSubsidy?: { credits: string; expiries?: { expiresAt: string }[] }
      recharge?: { credits: string }
      referral?: { credits: string }
    }
  } | null
}

/** Credits that came in. */
export interface GrantLedgerEntry {
  id: string
  source: string
  credits: string
  createdAt: string
  expiresAt?: string | null
  amountPaidCents?: number | null
}

/** Payments for a membership. */
export interface SubscriptionLogEntry {
  id: string
  kind: string
  planName?: string | null
  createdAt: string
  amountPaidCents?: number
  currency: string
}

export interface CreditLedgerEntries {
  grant: GrantLedgerEntry
  subscription: SubscriptionLogEntry
}
export type CreditLedgerLine = keyof CreditLedgerEntries

export interface CreditLedgerPage<Line extends CreditLedgerLine = CreditLedgerLine> {
  items: CreditLedgerEntries[Line][]
  nextCursor?: string | null
}

export interface BillingAccount {
  balanceCredits?: string | number
  balance?: string | number
  expiringCredits?: string | number
  expiringBalance?: string | number
  subscriptionCredits?: string | number
}

/** The membership renews soon, or didn't. */
export interface RenewalReminder {
  kind: string
  periodEnd: string
  amountCents?: number
  currency: string
}

export function creditEndpoints({ get }: ApiCalls) {
  return {
    getMyCreditsSummary: async () => parseCreditsSummary(await get('/v1/me/credits/summary')),
    getMyCreditsLedger: async <Line extends CreditLedgerLine>({
      line,
      cursor,
      limit,
    }: {
      line: Line
      cursor?: string
      limit?: number
    }) =>
      parseCreditLedgerPage<Line>(
        await get('/v1/me/credits/ledger', { query: { line, cursor: cursor || undefined, limit } }),
      ),
    getMyBillingAccount: () => get<{ account?: BillingAccount | null }>('/v1/me/billing/account'),
    getRenewalReminder: async () => parseRenewalReminder(await get('/v1/me/billing/renewal-reminder')),
  }
}

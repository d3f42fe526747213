/*
 * Reads the user's credits, their ledger, the billing account and the renewal reminder. Summary,
 * ledger and reminder pass through a parser before the caller sees them; the account is merely
 * typed, so its fields arrive as the server sent them.
 */
import type { ApiCalls } from '../apiCalls.ts'
import {
  type CreditLedgerLine,
  parseCreditLedgerPage,
  parseCreditsSummary,
  parseRenewalReminder,
} from './parseCredits.ts'

/**
 * Amounts may come as text or as numbers and any may be missing, so convert before adding: '5' + 1
 * gives '51'.
 */
export interface BillingAccount {
  balanceCredits?: string | number
  balance?: string | number
  expiringCredits?: string | number
  expiringBalance?: string | number
  subscriptionCredits?: string | number
}

export function creditEndpoints({ get }: ApiCalls) {
  return {
    getMyCreditsSummary: async () => parseCreditsSummary(await get('/v1/me/credits/summary')),
    // Line ties the type of the returned page to the line asked for. The parser gets that type but
    // not the value. An empty cursor is sent as undefined, which asks for the first page.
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

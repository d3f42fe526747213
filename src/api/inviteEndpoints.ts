/*
 * Builds the invite and referral calls on the get and post it is handed, turning an absent answer
 * into null for the two code lookups.
 */
import type { ApiCalls } from './apiCalls.ts'

export interface InviteCode {
  code: string
}

export interface ReferralEarnings {
  totalCredits: string
  successfulInviteCount: number
  items: { createdAt: string; credits: string }[]
  nextCursor: string | null
}

/** Inviting friends, and what it has earned. */
export function inviteEndpoints({ get, post }: ApiCalls) {
  return {
    getMyInviteCode: async () => (await get<InviteCode | null | undefined>('/v1/me/invite-code')) ?? null,
    createInviteCode: ({ expiresInDays }: { expiresInDays?: number | null } = {}) =>
      post<InviteCode>('/v1/me/invite-code', expiresInDays == null ? {} : { expiresInDays }),
    // Null and undefined both leave a filter out. An empty cursor is dropped too, but a limit of 0
    // is kept.
    getReferralEarnings: ({ limit, cursor }: { limit?: number | null; cursor?: string | null } = {}) =>
      get<ReferralEarnings>('/v1/me/referral/earnings', {
        query: { limit: limit ?? undefined, cursor: cursor || undefined },
      }),
    getInviteMiniCode: async () => (await get<unknown>('/v1/me/invite-code/mini-qr')) ?? null,
  }
}

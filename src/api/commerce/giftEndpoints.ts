/*
 * Covers both sides of a gift. The giver's calls go through get, post and remove; the receiver's
 * go through publicPost, which sends no user token, so a gift can be opened without an account.
 * Creating comes first, since arming, releasing and reading the detail need the gift's id. Answers
 * pass through a parser that checks them, except for the release, which returns nothing.
 */
import type { ApiCalls } from '../apiCalls.ts'
import { path } from '../requestParts.ts'
import { parseGiftClaim, parseGiftLookup } from './parseGiftClaim.ts'
import { parseGiftArmed, parseGiftCreated, parseGiftResolvedOwn } from './parseGiftReceipts.ts'
import { type GiftItem, parseGiftDetail, parseGiftList } from './parseReportCardGift.ts'

const GIFTS = '/v1/me/report-card-gifts'

/** Report cards for someone else. */
export function giftEndpoints({ get, post, remove, publicPost }: ApiCalls) {
  return {
    // An empty message becomes undefined and so vanishes from the JSON body: { items: [], message:
    // '' } is sent as { items: [] }.
    createReportCardGift: async ({ items, message }: { items: GiftItem[]; message?: string }) =>
      parseGiftCreated(await post(GIFTS, { items, message: message || undefined })),
    /** From now on the gift can be taken. */
    armReportCardGift: async (giftId: string) =>
      parseGiftArmed(await post(path`/v1/me/report-card-gifts/${giftId}/arm`)),
    /** Takes the cards back. */
    releaseReportCardGift: (giftId: string) => remove<void>(path`/v1/me/report-card-gifts/${giftId}`),
    getMyReportCardGifts: async () => parseGiftList(await get(GIFTS)),
    getReportCardGiftDetail: async (giftId: string) =>
      parseGiftDetail(await get(path`/v1/me/report-card-gifts/${giftId}`)),
    // Finds the giver's own gift from its token. Here, as in the receiver's calls, the token goes
    // in the body and stays out of the URL.
    resolveOwnReportCardGift: async (token: string) =>
      parseGiftResolvedOwn(await post(`${GIFTS}/resolve-own`, { token })),

    lookupReportCardGift: async (token: string) =>
      parseGiftLookup(await publicPost('/v1/report-card-gifts/lookup', { token })),
    // Needs the code as well as the token, while the lookup takes the token alone.
    claimReportCardGift: async ({ token, code }: { token: string; code: string }) =>
      parseGiftClaim(await publicPost('/v1/report-card-gifts/claim', { token, code })),
  }
}

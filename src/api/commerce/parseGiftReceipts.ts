/*
 * Reads three short gift answers, each for the one or two fields its caller can't go on without. A
 * missing or malformed field throws ReportCardGiftContractError, and other fields are dropped.
 */
import { isText } from '@/shared/isText.ts'
import { asPlainObject, isIsoTime } from '@/shared/values.ts'
import { ReportCardGiftContractError } from './parseReportCardGift.ts'

export function parseGiftCreated(body: unknown): { giftId: string; claimToken: string } {
  // The fallback makes a body that is no object fail below with the contract error, not with a
  // TypeError from destructuring.
  const { giftId, claimToken } = asPlainObject(body) ?? {}
  if (isText(giftId) && isText(claimToken)) return { giftId, claimToken }
  throw new ReportCardGiftContractError('赠送单建单回包缺少 giftId 或 claimToken')
}

/** The gift can be taken until then. */
export function parseGiftArmed(body: unknown): { expiresAt: string } {
  const expiresAt = asPlainObject(body)?.expiresAt
  if (isIsoTime(expiresAt)) return { expiresAt }
  throw new ReportCardGiftContractError('赠送单 arm 回包缺少合法 expiresAt')
}

export function parseGiftResolvedOwn(body: unknown): { giftId: string } {
  const giftId = asPlainObject(body)?.giftId
  if (isText(giftId)) return { giftId }
  throw new ReportCardGiftContractError('赠送单 resolve-own 回包缺少合法 giftId')
}

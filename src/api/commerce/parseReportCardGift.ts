/*
 * Reads gifts as a list or as a single detail, both through parseGift, which returns null when a
 * field that a gift can't do without is wrong. The list skips such gifts, while the detail throws.
 * The exported checks isReportTypeList, isGiftItem and giftItem also serve the parser of lookups
 * and claims.
 */
import { isText } from '@/shared/isText.ts'
import { isReportType, type ReportType } from '@/shared/reports/reportTypes.ts'
import {
  isIsoTime,
  isOneOf,
  isPlainObject,
  isPositiveCount,
  isTimeOrNull,
  type PlainObject,
} from '@/shared/values.ts'

export class ReportCardGiftContractError extends Error {
  /**
   * A name of its own, so that logs and messages show this error apart from a plain Error.
   */
  override readonly name = 'ReportCardGiftContractError'
}

export const giftStatuses = [
  'pending_share',
  'pending_claim',
  'claimed_unsettled',
  'settled',
  'returned',
  'reclaimed',
  'source_refunded',
] as const
export type GiftStatus = (typeof giftStatuses)[number]

export interface GiftItem {
  reportType: ReportType
  quantity: number
}

export interface ReportCardGift {
  giftId: string
  reportTypes: ReportType[]
  totalQuantity: number
  items: GiftItem[]
  status: GiftStatus
  message: string
  createdAt: string
  expiresAt: string | null
  claimedAt: string | null
  returnedAt: string | null
  reclaimedAt: string | null
  claimerDisplayName?: string
}

export type ReportCardGiftDetail = ReportCardGift & { claimToken?: string }

/** Drops broken gifts and shows the rest. */
export function parseGiftList(body: unknown): { items: ReportCardGift[] } {
  if (!isPlainObject(body) || !Array.isArray(body.items)) return { items: [] }
  // An empty array flattens to nothing, so three entries with one broken give two gifts.
  return { items: body.items.flatMap(entry => parseGift(entry) ?? []) }
}

export function parseGiftDetail(body: unknown): ReportCardGiftDetail {
  const gift = parseGift(body)
  // parseGift has already turned malformed claim, return and reclaim times into null, so they are
  // checked again on the raw body. That makes the detail stricter: the same odd claimedAt is null
  // in a list but throws here.
  if (!gift || !isPlainObject(body) || !hasValidTimes(body)) {
    throw new ReportCardGiftContractError('赠送单领取详情回包缺字段或字段畸形')
  }
  return { ...gift, ...(typeof body.claimToken === 'string' && { claimToken: body.claimToken }) }
}

/**
 * Two grades of strictness: the fields tested in the condition below decide whether there is a
 * gift at all, while items, the later times and the claimer's name are repaired or left out.
 */
function parseGift(value: unknown): ReportCardGift | null {
  if (!isPlainObject(value)) return null
  const { giftId, reportTypes, totalQuantity, items, status, message, createdAt, expiresAt } = value
  if (
    !isText(giftId) ||
    !isReportTypeList(reportTypes) ||
    !isPositiveCount(totalQuantity) ||
    !isOneOf(giftStatuses, status) ||
    typeof message !== 'string' ||
    !isIsoTime(createdAt) ||
    !isTimeOrNull(expiresAt)
  ) {
    return null
  }
  // A name of spaces only is trimmed to empty text, which is falsy, so the key is left out below.
  const claimerDisplayName = isText(value.claimerDisplayName) ? value.claimerDisplayName.trim() : ''
  // Broken items are filtered out one by one, and a list that is no array becomes empty.
  // totalQuantity stays as the server sent it and is not counted again, so it can exceed the sum
  // of the items shown.
  return {
    giftId,
    reportTypes,
    totalQuantity,
    items: Array.isArray(items) ? items.filter(isGiftItem).map(giftItem) : [],
    status,
    message,
    createdAt,
    expiresAt,
    claimedAt: timeOrNull(value.claimedAt),
    returnedAt: timeOrNull(value.returnedAt),
    reclaimedAt: timeOrNull(value.reclaimedAt),
    ...(claimerDisplayName && { claimerDisplayName }),
  }
}

const hasValidTimes = ({ claimedAt, returnedAt, reclaimedAt }: PlainObject) =>
  [claimedAt, returnedAt, reclaimedAt].every(isTimeOrNull)

const timeOrNull = (value: unknown) => (isIsoTime(value) ? value : null)

/**
 * An empty list is refused, but duplicates are not looked for here; parseGiftReportTypes does that
 * on top.
 */
export function isReportTypeList(value: unknown): value is ReportType[] {
  return Array.isArray(value) && value.length > 0 && value.every(isReportType)
}

export function isGiftItem(value: unknown): value is GiftItem {
  return isPlainObject(value) && isReportType(value.reportType) && isPositiveCount(value.quantity)
}

export const giftItem = ({ reportType, quantity }: GiftItem): GiftItem => ({ reportType, quantity })

/*
 * Turns whatever a failed gift request threw into something the pages can show: a notice, whether
 * it counts as a conflict over cards, and which kinds ran short. The three answers are worked out
 * separately from the same error and joined at the end. None of them demands a particular kind of
 * error, so a plain network failure also gets a notice.
 */
import { httpErrorBodyCode } from '@/api/failures/httpErrorBody.ts'
import { isReportCardConflict } from '@/api/failures/requestFailures.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { isReportType, type ReportType } from '@/shared/reports/reportTypes.ts'
import { asPlainObject, isPlainObject } from '@/shared/values.ts'

const GIFT_ITEMS_INSUFFICIENT = 'GIFT_ITEMS_INSUFFICIENT'

const GIFT_ERROR_TEXTS = new Map([
  ['REPORT_CARD_INSUFFICIENT', '这一术你还没有可赠送的报告卡'],
  ['GIFT_CARD_NOT_GIFTABLE', '只有自己购买的长期报告卡可以赠送'],
  ['GIFT_LOT_ALREADY_PENDING', '这一术的卡正在赠送中，等对方领取或退回后再送'],
  [GIFT_ITEMS_INSUFFICIENT, '有的卡不够了，整单没有送出，调整数量后再试'],
  ['GIFT_ITEM_COUNT_EXCEEDED', '这一单牵扯的卡太零散了，减少张数或分两次送'],
])
const GIFT_ERROR_FALLBACK_TEXT = '暂时送不出去，稍后再试'

/** A kind of card of which fewer are left than were to be given. */
export interface GiftShortfall {
  reportType: ReportType
  requested: number
  available: number
}

/** Why a gift can't be made or sent. */
export interface GiftFailure {
  notice: string
  retryable: boolean
  shortfalls: GiftShortfall[] | null
}

/**
 * A missing code and an unlisted one both end in the fallback text.
 */
export const giftErrorText = (error: unknown) =>
  GIFT_ERROR_TEXTS.get(httpErrorBodyCode(error) ?? '') ?? GIFT_ERROR_FALLBACK_TEXT

/** The cards aren't free to be given: with others it may work. */
export const isGiftConflict = (error: unknown) =>
  error instanceof HttpError && isReportCardConflict(error.status, error.body)

/**
 * Null, not an empty list, when there is nothing to name: the shortfall dialog opens on anything
 * but null.
 */
export function parseGiftShortfalls(error: unknown): GiftShortfall[] | null {
  if (!(error instanceof HttpError) || httpErrorBodyCode(error) !== GIFT_ITEMS_INSUFFICIENT) return null
  const items = asPlainObject(error.body)?.items
  // The body is unchecked data, so unreadable entries are dropped one by one and the readable ones
  // still count.
  const shortfalls = (Array.isArray(items) ? items : []).filter(isGiftShortfall)
  return shortfalls.length > 0 ? shortfalls : null
}

const isGiftShortfall = (value: unknown): value is GiftShortfall =>
  isPlainObject(value) &&
  isReportType(value.reportType) &&
  Number.isFinite(value.requested) &&
  Number.isFinite(value.available)

export const giftFailure = (error: unknown): GiftFailure => ({
  notice: giftErrorText(error),
  retryable: isGiftConflict(error),
  shortfalls: parseGiftShortfalls(error),
})

/**
 * Ends in a space because the dialog puts the available number right after it.
 */
export const shortfallNeedText = ({ requested }: GiftShortfall) => `需 ${requested} 张 · 可用 `

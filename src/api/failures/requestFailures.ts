import { HttpError } from '@/shared/HttpError.ts'
import { isOneOf } from '@/shared/values.ts'
import { bodyCode, httpErrorMessage } from './httpErrorBody.ts'

// Failures that mean something to the feature that asked, which then tells the user itself.

type Status = number | undefined

/** The server says that it hasn't done what was asked. */
export const isLeftUndone = (error: unknown): error is HttpError =>
  error instanceof HttpError && error.status !== undefined && error.status < 500

/**
 * The server has looked at the request and turned it down. Any other failure may be gone at the next try, also that of a
 * request which came too slowly or after too many others.
 */
export const isRefusal = (error: unknown) => isLeftUndone(error) && !isOneOf([408, 429], error.status)

/** No answer has come: the server may have acted, or not even have heard of the request. */
export const isUnanswered = (error: unknown) => error instanceof HttpError && error.status === undefined

export function isAccountBannedError(error: unknown): boolean {
  if (!(error instanceof HttpError) || error.status !== 403) return false
  return bodyCode(error.body) === 'ACCOUNT_BANNED' || httpErrorMessage(error).includes('ACCOUNT_BANNED')
}

export function isRitualRunNotActiveError(status: Status, body: unknown): boolean {
  return status === 410 && bodyCode(body) === 'RITUAL_RUN_NOT_ACTIVE'
}

export function isExpiredSharedReport(status: Status, url: string): boolean {
  return status === 410 && url.includes('/v1/shared-reports/')
}

export function isExplicitCancelNotFound(status: Status, url: string): boolean {
  return status === 404 && /\/v1\/me\/billing\/payment-transactions\/[^/]+\/explicit-cancel$/.test(url)
}

export function isPaymentHandoffClaimOrCheckoutUrl(url: string): boolean {
  return /\/v1\/me\/billing\/payment-handoffs\/(claim|[^/]+\/checkout)$/.test(url)
}

export function isLoginChannelUrl(url: string): boolean {
  return /\/v1\/channel\/([^/]+\/otp\/(send|verify)\b|wechat\/(login|phone)$)/.test(url)
}

export function isGiftLookupOrClaimUrl(url: string): boolean {
  return /\/v1\/report-card-gifts\/(lookup|claim)$/.test(url)
}

export function isResolveOwnGiftNotFound(status: Status, url: string): boolean {
  return status === 404 && url.endsWith('/v1/me/report-card-gifts/resolve-own')
}

const REPORT_CARD_CONFLICTS = [
  'REPORT_CARD_INSUFFICIENT',
  'GIFT_CARD_NOT_GIFTABLE',
  'GIFT_LOT_ALREADY_PENDING',
]

export function isReportCardConflict(status: Status, body: unknown): boolean {
  return status === 409 && isOneOf(REPORT_CARD_CONFLICTS, bodyCode(body))
}

export function isUpgradeQuoteUrl(url: string): boolean {
  return /\/v1\/me\/subscription\/upgrade-quote(\?|$)/.test(url)
}

/** True where the feature that sent the request answers this failure, and no general message may cut in. */
export function isHandledByCaller(error: HttpError, url: string): boolean {
  const { status, body } = error
  return (
    bodyCode(body) === 'VOICE_STT_NO_SPEECH' ||
    isAccountBannedError(error) ||
    isRitualRunNotActiveError(status, body) ||
    isExpiredSharedReport(status, url) ||
    isExplicitCancelNotFound(status, url) ||
    isPaymentHandoffClaimOrCheckoutUrl(url) ||
    isLoginChannelUrl(url) ||
    isGiftLookupOrClaimUrl(url) ||
    isResolveOwnGiftNotFound(status, url) ||
    isReportCardConflict(status, body) ||
    isUpgradeQuoteUrl(url)
  )
}

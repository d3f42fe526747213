/*
 * Turns a refused plan change into the sentence shown to the user. The code in the error's body is
 * looked up in one table to get a kind, and the kind picks the text, so several codes can share
 * one outcome.
 */
import { httpErrorBodyCode } from './httpErrorBody.ts'

export const SUBSCRIPTION_CHANGE_ERROR_KINDS = {
  BILLING_SUBSCRIPTION_UPGRADE_NOT_APPLICABLE: 'not_applicable',
  BILLING_PENDING_PLAN_SWITCH_EXISTS: 'pending_switch',
  BILLING_SUBSCRIPTION_UPGRADE_UNAVAILABLE: 'unavailable',
  COMMON_NOT_FOUND: 'unavailable',
  BILLING_SUBSCRIPTION_UPGRADE_QUOTE_INTEGRITY_BLOCKED: 'integrity_blocked',
} as const

export type SubscriptionChangeErrorKind =
  (typeof SUBSCRIPTION_CHANGE_ERROR_KINDS)[keyof typeof SUBSCRIPTION_CHANGE_ERROR_KINDS] | 'unknown'

export const UPGRADE_QUOTE_UNAVAILABLE_TEXT = '暂时无法核算升级价格，升级暂不可用'

export function upgradeQuoteErrorKind(error: unknown): SubscriptionChangeErrorKind {
  const code = httpErrorBodyCode(error)
  return isKnownCode(code) ? SUBSCRIPTION_CHANGE_ERROR_KINDS[code] : 'unknown'
}

function isKnownCode(code: string | null): code is keyof typeof SUBSCRIPTION_CHANGE_ERROR_KINDS {
  // `Object.hasOwn` keeps inherited names out: with `in`, the code 'toString' would count as known
  // and the lookup would yield a function.
  return code !== null && Object.hasOwn(SUBSCRIPTION_CHANGE_ERROR_KINDS, code)
}

/** Why a plan can't be changed; null when there is nothing to say. */
export function describeSubscriptionChangeError(error: unknown, fallback: string): string | null {
  switch (upgradeQuoteErrorKind(error)) {
    case 'not_applicable':
      return '当前档位权益已高于该档,无需升级'
    case 'pending_switch':
      return '已有变更在处理中,请稍后再试'
    // Two codes end here, COMMON_NOT_FOUND among them; null, unlike `fallback`, leaves the caller
    // without a text.
    case 'unavailable':
      return null
    case 'integrity_blocked':
      return UPGRADE_QUOTE_UNAVAILABLE_TEXT
    case 'unknown':
      return fallback
  }
}

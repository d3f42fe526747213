/*
 * Checks an untyped answer from the phone's WeChat plugin and rebuilds it as a typed outcome, or
 * gives null, which `nativeWechatBridge` reports as a failure.
 */
import { hasExactKeys, isNonBlankString, isPlainObject } from '@/shared/values.ts'

export type NativeAuthOutcome =
  { outcome: 'success'; authCode: string } | { outcome: 'cancel' } | { outcome: 'fail'; reasonCode: string }

/** Null for anything but exactly one of the three answers. */
export function parseNativeAuthOutcome(answer: unknown): NativeAuthOutcome | null {
  if (!isPlainObject(answer)) return null
  const { outcome, authCode, reasonCode } = answer
  switch (outcome) {
    case 'success':
      // One key too many spoils even a good code: `{ outcome: 'success', authCode: 'c', extra: 1
      // }` gives null, as does a blank code.
      return hasExactKeys(answer, ['outcome', 'authCode']) && isNonBlankString(authCode)
        ? { outcome, authCode }
        : null
    case 'cancel':
      return hasExactKeys(answer, ['outcome']) ? { outcome } : null
    case 'fail':
      return hasExactKeys(answer, ['outcome', 'reasonCode']) && isNonBlankString(reasonCode)
        ? { outcome, reasonCode }
        : null
    default:
      return null
  }
}

/*
 * Turns an issuer's answer into a ready payment context, or into null if it isn't exactly a grant,
 * and builds the unavailable context that is given back instead.
 */
import type {
  PaymentContextFailure,
  ReadyPaymentContext,
  UnavailablePaymentContext,
} from '@/shared/payments/PaymentContext.ts'
import { hasExactKeys, isNonBlankString } from '@/shared/values.ts'

export function parseContextGrant(response: unknown): ReadyPaymentContext | null {
  if (!hasExactKeys(response, ['grantToken', 'surface', 'expiresAt'])) return null
  const { grantToken, surface, expiresAt } = response
  // The expiry only has to be a readable date; whether it has passed isn't checked here.
  return isNonBlankString(grantToken) &&
    surface === 'native_shell' &&
    isNonBlankString(expiresAt) &&
    !Number.isNaN(Date.parse(expiresAt))
    ? { status: 'ready', surface, grantToken, expiresAt }
    : null
}

export const unavailableContext = (
  reasonCode: PaymentContextFailure = 'PAYMENT_CONTEXT_PROOF_REJECTED',
): UnavailablePaymentContext => ({ status: 'unavailable', reasonCode })

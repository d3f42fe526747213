import type { PaymentAttemptDeps } from './PaymentAttemptDeps.ts'

/** A guessable key would let one payment pass for another: there is no second-best source. */
export function newIdempotencyKey(crypto: PaymentAttemptDeps['crypto']): string {
  if (typeof crypto?.getRandomValues !== 'function') {
    throw new Error('secure crypto is required for payment idempotency key')
  }
  const bytes = crypto.getRandomValues(new Uint8Array(32))
  return Array.from(bytes, byte => byte.toString(16).padStart(2, '0')).join('')
}

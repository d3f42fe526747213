import { syncStorage } from '@/platform/syncStorage.ts'
import type { Clock } from '@/shared/clock.ts'

export interface PaymentAttemptDeps {
  /** Synchronous: the system may end the app as soon as the provider takes the screen. */
  storage: Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'key' | 'length'>
  crypto?: Pick<Crypto, 'getRandomValues'>
  clock?: Pick<Clock, 'now'>
}

export const PAYMENT_ATTEMPT_PREFIX = 'tavik:payment-attempt'

export function paymentAttemptStorage(): PaymentAttemptDeps {
  const storage = syncStorage()
  if (!storage) throw new Error('browser storage is required for payment idempotency key')
  return { storage, crypto: globalThis.crypto }
}

export function storedKeys({ storage }: PaymentAttemptDeps, prefix: string): string[] {
  const keys = Array.from({ length: storage.length }, (_, index) => storage.key(index))
  return keys.flatMap(key => (key?.startsWith(prefix) ? [key] : []))
}

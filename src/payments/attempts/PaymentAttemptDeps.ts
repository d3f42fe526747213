import { syncStorage } from '@/platform/syncStorage.ts'
import type { Clock } from '@/shared/clock.ts'
import { useSessionStore } from '@/state/sessionStore.ts'

export interface PaymentAttemptDeps {
  /** Synchronous: the system may end the app as soon as the provider takes the screen. */
  storage: Pick<Storage, 'getItem' | 'setItem' | 'removeItem' | 'key' | 'length'>
  crypto?: Pick<Crypto, 'getRandomValues'>
  clock?: Pick<Clock, 'now'>
  /** Tells whose payments these are. */
  storagePrefix?: string
}

const UNOWNED_PREFIX = 'tavik:payment-attempt'

export const storagePrefix = (deps: PaymentAttemptDeps) => deps.storagePrefix ?? UNOWNED_PREFIX

/**
 * The payments of who is signed in. The next person on this phone must not see them: the server would
 * deny that it knows them, and a payment that counts as unknown is paid again.
 */
export function paymentAttemptStorage(): PaymentAttemptDeps {
  const storage = syncStorage()
  if (!storage) throw new Error('browser storage is required for payment idempotency key')
  const deps = { storage, crypto: globalThis.crypto }
  const { humanId } = useSessionStore.getState()
  if (!humanId) return deps
  const owned = { ...deps, storagePrefix: `${UNOWNED_PREFIX}@${humanId}` }
  adoptUnownedRecords(owned)
  return owned
}

/** From before records had an owner, or from a start at which nobody knew yet who is signed in. */
function adoptUnownedRecords(deps: PaymentAttemptDeps) {
  const { storage } = deps
  for (const key of storedKeys(deps, UNOWNED_PREFIX)) {
    const rest = key.slice(UNOWNED_PREFIX.length)
    const ownedKey = storagePrefix(deps) + rest
    const record = storage.getItem(key)
    if (rest.startsWith('@') || record === null || storage.getItem(ownedKey) !== null) continue
    storage.setItem(ownedKey, record)
    storage.removeItem(key)
  }
}

export function storedKeys({ storage }: PaymentAttemptDeps, prefix: string): string[] {
  const keys = Array.from({ length: storage.length }, (_, index) => storage.key(index))
  return keys.flatMap(key => (key?.startsWith(prefix) ? [key] : []))
}

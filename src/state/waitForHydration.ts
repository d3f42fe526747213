import type { Persistence } from './createStore.ts'

/** Until the stored part of a store has been read. */
export function waitForHydration(persistence: Persistence | undefined): Promise<void> {
  return new Promise(resolve => {
    if (!persistence || persistence.hasHydrated()) return resolve()
    const unsubscribe = persistence.onFinishHydration(() => {
      unsubscribe()
      resolve()
    })
  })
}

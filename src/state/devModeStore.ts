/*
 * Keeps one switch across restarts, off until storage says otherwise. The factory takes any
 * storage; the shared store is made on import, which also starts reading the stored value.
 */
import { type KvStore, kvStore } from '@/platform/kvStore.ts'
import { createStore } from './createStore.ts'

export interface DevModeStore {
  devModeUnlocked: boolean
  setDevModeUnlocked(devModeUnlocked: boolean): void
}

export const createDevModeStore = (kv: KvStore) =>
  createStore<DevModeStore>(
    set => ({
      devModeUnlocked: false,
      setDevModeUnlocked: devModeUnlocked => set({ devModeUnlocked }),
    }),
    {
      name: 'tavik.dev-mode',
      persist: { kv, version: 1, partialize: ({ devModeUnlocked }) => ({ devModeUnlocked }) },
    },
  )

export const useDevModeStore = createDevModeStore(kvStore)

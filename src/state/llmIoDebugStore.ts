/*
 * Holds two debug flags. `partialize` lets only the switch `llmIoDebugEnabled` into storage, so
 * the availability is false again after each start until it is set.
 */
import { type KvStore, kvStore } from '@/platform/kvStore.ts'
import { createStore } from './createStore.ts'

export interface LlmIoDebugStore {
  llmIoDebugEnabled: boolean
  /** Only a development server shows what the model was told; asked anew at each start. */
  llmDebugAvailable: boolean
  setLlmIoDebugEnabled(llmIoDebugEnabled: boolean): void
  setLlmDebugAvailable(llmDebugAvailable: boolean): void
}

/**
 * The storage is a parameter, so that a test can pass the one from `memoryKv` in place of the
 * platform's.
 */
export const createLlmIoDebugStore = (kv: KvStore) =>
  createStore<LlmIoDebugStore>(
    set => ({
      llmIoDebugEnabled: false,
      llmDebugAvailable: false,
      setLlmIoDebugEnabled: llmIoDebugEnabled => set({ llmIoDebugEnabled }),
      setLlmDebugAvailable: llmDebugAvailable => set({ llmDebugAvailable }),
    }),
    {
      name: 'tavik.llm-io-debug',
      persist: { kv, version: 1, partialize: ({ llmIoDebugEnabled }) => ({ llmIoDebugEnabled }) },
    },
  )

export const useLlmIoDebugStore = createLlmIoDebugStore(kvStore)

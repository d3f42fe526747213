import type { KvStore } from '@/platform/kvStore.ts'

/** A storage for tests: `read` gives the parsed entry. */
export function memoryKv(entries: Record<string, string> = {}) {
  const stored = new Map(Object.entries(entries))
  const kv: KvStore = {
    get: async key => stored.get(key) ?? null,
    set: async (key, value) => void stored.set(key, value),
    remove: async key => void stored.delete(key),
  }
  return { kv, read: (key: string) => JSON.parse(stored.get(key) ?? 'null') }
}

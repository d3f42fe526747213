import { type Draft, enableMapSet, produce } from 'immer'
import { create } from 'zustand'
import { subscribeWithSelector } from 'zustand/middleware'
import type { KvStore } from '@/platform/kvStore.ts'
import { parseStoredJson } from '@/shared/parseStoredJson.ts'
import { isPlainObject } from '@/shared/values.ts'

enableMapSet()

/** Takes new values for some fields, or a recipe that changes a draft of the whole state. */
export type SetState<T> = (change: Partial<T> | ((draft: Draft<T>) => void)) => void

export interface PersistOptions<T> {
  kv: KvStore
  version: number
  /** The part of the state that is stored. */
  partialize(state: T): Partial<T>
  /** Joins what was stored with what the state has become since the start. */
  merge?(stored: unknown, current: T): T
  /** Turns a part stored by another version into one of this version; without it such a part is dropped. */
  migrate?(stored: unknown, version: number): unknown
}

export interface Persistence {
  hasHydrated(): boolean
  onFinishHydration(listener: () => void): () => void
  /** What is stored now; another tab may have changed it. */
  readStored(): Promise<unknown>
}

interface StoreOptions<T> {
  /** Also the storage key of a persisted store. */
  name: string
  persist?: PersistOptions<T>
}

/** The one way to make a store: operations change a draft, readers get immutable state. */
export function createStore<T extends object>(
  initializer: (set: SetState<T>, get: () => T) => T,
  { name, persist }: StoreOptions<T>,
) {
  const store = create<T>()(
    subscribeWithSelector((setState, getState) => {
      const set: SetState<T> = change =>
        setState(typeof change === 'function' ? changed(getState(), change) : change)
      return initializer(set, getState)
    }),
  )
  return Object.assign(store, { persist: persist ? startPersistence(store, name, persist) : undefined })
}

/** What the recipe answers is dropped: immer would take it for the new state. */
function changed<T extends object>(state: T, recipe: (draft: Draft<T>) => void): T {
  return produce(state, draft => {
    recipe(draft)
  })
}

/** Changes several fields in one update; nobody is told when each keeps its value. */
export const createPatch =
  <T extends object>(get: () => T, set: (changes: Partial<T>) => void) =>
  (changes: Partial<T>) => {
    const state = get()
    const fields = Object.keys(changes) as (keyof T)[]
    if (fields.some(field => changes[field] !== state[field])) set(changes)
  }

interface PersistableStore<T> {
  getState(): T
  setState(state: T, replace: true): void
  subscribe(listener: (state: T) => void): () => void
}

function startPersistence<T>(
  store: PersistableStore<T>,
  key: string,
  options: PersistOptions<T>,
): Persistence {
  const { kv, version, partialize, merge = overlay, migrate } = options
  const listeners = new Set<() => void>()
  let hydrated = false
  // A change before the stored part is read must not write initial values over the other stored fields.
  let owesWrite = false

  const write = () => {
    kv.set(key, JSON.stringify({ state: partialize(store.getState()), version })).catch(() => {})
  }
  store.subscribe(() => {
    if (hydrated) write()
    else owesWrite = true
  })

  const takeOver = (part: unknown) => {
    const changedWhileReading = owesWrite
    const merged = merge(part, store.getState())
    store.setState(merged, true)
    // A subscriber may have answered the restored state with a change of its own.
    owesWrite = changedWhileReading || store.getState() !== merged
  }

  const readText = () => kv.get(key).catch(() => null)
  const read = (text: string | null) => {
    const stored = parseStored(text)
    const isCurrent = stored?.version === version
    return { isCurrent, part: isCurrent ? stored.state : stored && migrate?.(stored.state, stored.version) }
  }

  const hydrate = async () => {
    const text = await readText()
    try {
      const { isCurrent, part } = read(text)
      if (part) takeOver(part)
      if (part && !isCurrent) owesWrite = true
    } finally {
      // Pages wait for this, whatever a subscriber or a migration did.
      hydrated = true
      if (owesWrite) write()
      for (const listener of [...listeners]) listener()
    }
  }
  void hydrate()

  return {
    hasHydrated: () => hydrated,
    onFinishHydration(listener) {
      listeners.add(listener)
      return () => listeners.delete(listener)
    },
    readStored: async () => read(await readText()).part,
  }
}

function overlay<T>(stored: unknown, current: T): T {
  return typeof stored === 'object' && stored !== null ? { ...current, ...stored } : current
}

/** Damaged text counts as missing: hydration must always end, or every gated page would stay empty. */
function parseStored(text: string | null): { state: unknown; version: number } | null {
  const stored = parseStoredJson(text)
  if (!isPlainObject(stored) || !('state' in stored)) return null
  return { state: stored.state, version: typeof stored.version === 'number' ? stored.version : 0 }
}

export interface KvStore {
  get(key: string): Promise<string | null>
  set(key: string, value: string): Promise<void>
  remove(key: string): Promise<void>
}

/** Calls when another tab may have changed this entry: while this one looked on, or while it was asleep. */
export function onStoredElsewhere(key: string, tell: () => void) {
  window.addEventListener('storage', event => {
    if (event.key === key || event.key === null) tell()
  })
  window.addEventListener('pageshow', ({ persisted }) => {
    if (persisted) tell()
  })
}

/** Small texts kept on this device. Reading never fails; writing may, where storage is full or forbidden. */
export const kvStore: KvStore = {
  async get(key) {
    try {
      return localStorage.getItem(key) || null
    } catch {
      return null
    }
  },
  async set(key, value) {
    try {
      localStorage.setItem(key, value)
    } catch {
      // The old value must not stay behind: after a logout it would bring the person back. Its room helps, too.
      localStorage.removeItem(key)
      localStorage.setItem(key, value)
    }
  },
  async remove(key) {
    localStorage.removeItem(key)
  },
}

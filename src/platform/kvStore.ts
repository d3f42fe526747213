export interface KvStore {
  get(key: string): Promise<string | null>
  set(key: string, value: string): Promise<void>
  remove(key: string): Promise<void>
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

import { isPlainObject } from '@/shared/values.ts'

type SessionStorage = Pick<Storage, 'getItem' | 'setItem'>

const STORAGE_KEY = 'tavik.page-addresses'
/** More pages than anybody goes back. */
const KEPT_ADDRESSES = 200

/**
 * The newest address of every page that rewrote its own. Other entries of the history still hold
 * the old one; they can't be changed from here, so it is put right when they come up again.
 */
export function createAddressMemory(storage: () => SessionStorage) {
  // Read when first needed: a first visit has nothing to remember, and storage is slow to open.
  let known: Map<string, string> | null = null
  const addresses = () => (known ??= readAddresses(storage))

  return {
    newest: (key: string, remembered: string) => addresses().get(key) ?? remembered,

    remember(key: string, fullPath: string) {
      const others = [...addresses()].filter(([other]) => other !== key)
      known = new Map([...others, [key, fullPath] as const].slice(-KEPT_ADDRESSES))
      try {
        storage().setItem(STORAGE_KEY, JSON.stringify(Object.fromEntries(known)))
      } catch {
        // Without storage the addresses hold until the next reload.
      }
    },
  }
}

function readAddresses(storage: () => SessionStorage): Map<string, string> {
  try {
    const stored: unknown = JSON.parse(storage().getItem(STORAGE_KEY) ?? '{}')
    if (!isPlainObject(stored)) return new Map()
    return new Map(
      Object.entries(stored).filter((entry): entry is [string, string] => typeof entry[1] === 'string'),
    )
  } catch {
    return new Map()
  }
}

import { afterEach, expect, test, vi } from 'vitest'
import { kvStore } from './kvStore.ts'

afterEach(() => void vi.unstubAllGlobals())

/** Storage that holds this many characters. */
function storageFor(room: number) {
  const entries = new Map<string, string>()
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => entries.get(key) ?? null,
    removeItem: (key: string) => void entries.delete(key),
    setItem(key: string, value: string) {
      // Counts the value about to be replaced as well: with "anna" stored, "ben" needs 4 + 3 = 7
      // of 5 and fits only once the old text is removed.
      const used = [...entries.values()].join('').length
      if (used + value.length > room) throw new DOMException('The quota has been exceeded.')
      entries.set(key, value)
    },
  })
}

test('a text that only fits in place of the old one is stored', async () => {
  storageFor(5)
  await kvStore.set('who', 'anna')
  await kvStore.set('who', 'ben')
  expect(await kvStore.get('who')).toBe('ben')
})

test('where nothing new can be stored, nothing old stays', async () => {
  storageFor(5)
  await kvStore.set('who', 'anna')
  // Eight characters don't fit into five even when the storage is empty, so the second try fails
  // too and its error reaches the caller.
  await expect(kvStore.set('who', 'caroline')).rejects.toThrow('quota')
  expect(await kvStore.get('who')).toBeNull()
})

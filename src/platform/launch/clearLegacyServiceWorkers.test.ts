/*
 * Checks the clean-up against a faked `navigator` and `caches`: stored answers go only once the
 * workers have been unregistered, and stay when that fails or the browser has no service workers.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { clearLegacyServiceWorkers } from './clearLegacyServiceWorkers.ts'

afterEach(() => vi.unstubAllGlobals())

/**
 * Returns the array that the fake `delete` fills, so a test can read it after the call. Without an
 * argument `navigator` has no `serviceWorker` key at all.
 */
function stubBrowser(serviceWorker?: { unregister(): Promise<boolean> }) {
  const deleted: string[] = []
  vi.stubGlobal(
    'navigator',
    serviceWorker ? { serviceWorker: { getRegistrations: async () => [serviceWorker] } } : {},
  )
  vi.stubGlobal('caches', {
    keys: async () => ['pages', 'pictures'],
    delete: async (name: string) => deleted.push(name),
  })
  return deleted
}

test('removes old service workers, then what they stored', async () => {
  const unregister = vi.fn(async () => true)
  const deleted = stubBrowser({ unregister })
  await clearLegacyServiceWorkers()
  expect(unregister).toHaveBeenCalledOnce()
  expect(deleted).toEqual(['pages', 'pictures'])
})

test.each([
  { name: 'could be removed', serviceWorker: { unregister: () => Promise.reject(new Error('busy')) } },
  { name: 'can exist', serviceWorker: undefined },
])('leaves the stored answers alone where no worker $name', async ({ serviceWorker }) => {
  const deleted = stubBrowser(serviceWorker)
  await clearLegacyServiceWorkers()
  expect(deleted).toEqual([])
})

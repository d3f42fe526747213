/*
 * Checks how unsent words outlive a reload, by playing several pages in one test. Every `start`
 * loads a fresh copy of the module with its own state and listeners, while all copies share one
 * `sessionStorage`. A test hides one page, starts the next and looks at what was handed over or
 * left behind.
 */
import { beforeEach, expect, test, vi } from 'vitest'

const own = { humanId: 'anna', text: '半句' }
const nobodys = { humanId: null, text: '在吗' }

beforeEach(() => sessionStorage.clear())

/** A page as its files are read when it starts. Only the answer's functions tell it that it is hidden, or brought back. */
async function start() {
  // Without this the import would give back the module already loaded, with its old state, and
  // storage would not be read again.
  vi.resetModules()
  const listeners = new Map<string, (event: object) => void>()
  const listen = vi
    .spyOn(window, 'addEventListener')
    .mockImplementation((name, listener) => void listeners.set(name, listener as () => void))
  // Importing runs the module's body: it takes the stored words out and registers both listeners
  // while the spy still catches them.
  const code = await import('./wordsOverReload.ts')
  listen.mockRestore()
  return {
    ...code,
    hide: () => listeners.get('pagehide')?.({}),
    /** The page that was there until now is hidden only afterwards. */
    async bringBack(later?: { hide(): void }) {
      listeners.get('pageshow')?.({ persisted: true })
      later?.hide()
      // The module looks into storage from a timer of its own. This one is set after it, so that
      // look is over when `bringBack` resolves.
      await new Promise(resolve => setTimeout(resolve))
    },
  }
}

test('a reload takes words along, also past one at which nobody asked for them, and leaves none behind', async () => {
  const before = await start()
  before.surviveReload(() => [own])
  expect(sessionStorage).toHaveLength(0)
  before.hide()
  const next = await start()
  expect(sessionStorage).toHaveLength(0)
  // `next` never called `surviveReload`, so it still collects the words it started with and stores
  // them again.
  next.hide()
  const last = await start()
  expect([last.surviveReload(() => []), sessionStorage.length]).toEqual([[own], 0])
  // By now `last` collects an empty list, which removes the entry instead of storing `[]`.
  last.hide()
  expect(sessionStorage).toHaveLength(0)
})

test('a page that the browser brings back goes on with its words, unless a later one has taken them', async () => {
  const reload = vi.spyOn(location, 'reload').mockImplementation(() => {})
  const page = await start()
  page.surviveReload(() => [own])
  page.hide()
  // Storage holds exactly what this page stored when hidden, so it is emptied and no reload
  // follows.
  await page.bringBack()
  expect([sessionStorage.length, reload.mock.calls.length]).toEqual([0, 0])

  page.hide()
  const later = await start()
  later.surviveReload(() => [nobodys])
  await page.bringBack(later)
  expect(reload).toHaveBeenCalledOnce()
  // The mocked reload leaves the page running. It now collects the words taken over from `later`,
  // no longer its own.
  page.hide()
  expect((await start()).surviveReload(() => [])).toEqual([nobodys])
})

test('words that nobody has asked for since the start are forgotten with their author', async () => {
  const before = await start()
  before.surviveReload(() => [own, nobodys])
  before.hide()
  const next = await start()
  next.forgetWordsOfOthers('anna')
  next.hide()
  expect(sessionStorage.getItem('tavik.unsent-words')).toContain(own.text)
  await next.bringBack()
  // Anna's words go, as they are neither Ben's nor written before a login; those with a null
  // `humanId` stay.
  next.forgetWordsOfOthers('ben')
  next.hide()
  expect((await start()).surviveReload(() => [])).toEqual([nobodys])
})

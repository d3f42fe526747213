/*
 * Plays through reloads of a page within one tab: `start` evaluates the module anew, while
 * `sessionStorage` stays and carries unsent words from one start to the next. The tests then send
 * `pagehide` and `pageshow` by hand to each start. Words should lie in storage only between a hide
 * and the next start or return.
 */
import { beforeEach, expect, test, vi } from 'vitest'

const own = { humanId: 'anna', text: '半句' }
const nobodys = { humanId: null, text: '在吗' }

beforeEach(() => sessionStorage.clear())

/** A page as its files are read when it starts. Only `tell` says to it that it is hidden or shown. */
async function start() {
  // Without the reset, the import would hand back the module of the last start, with its state.
  // The spy must be in place before the import, since the listeners are added while the module is
  // evaluated.
  vi.resetModules()
  const listeners = new Map<string, () => void>()
  const listen = vi
    .spyOn(window, 'addEventListener')
    .mockImplementation((name, listener) => void listeners.set(name, listener as () => void))
  const code = await import('./startAfresh.ts')
  listen.mockRestore()
  return { ...code, tell: (name: 'pagehide' | 'pageshow') => listeners.get(name)?.() }
}

test('a fresh start takes words along, also past one at which nobody asked for them, and leaves none behind', async () => {
  const before = await start()
  before.surviveFreshStart(() => [own])
  expect(sessionStorage).toHaveLength(0)
  before.tell('pagehide')
  const next = await start()
  next.tell('pageshow')
  expect(sessionStorage).toHaveLength(0)
  // Nobody asked this start for the words, so it has to pass them on itself.
  next.tell('pagehide')
  const last = await start()
  expect([last.surviveFreshStart(() => []), sessionStorage.length]).toEqual([[own], 0])
  last.tell('pagehide')
  expect(sessionStorage).toHaveLength(0)
})

test('a page that the browser brings back goes on with its words, unless a later one has taken them', async () => {
  const reload = vi.spyOn(location, 'reload').mockImplementation(() => {})
  const page = await start()
  page.surviveFreshStart(() => [own])
  page.tell('pagehide')
  page.tell('pageshow')
  expect([sessionStorage.length, reload.mock.calls.length]).toEqual([0, 0])

  page.tell('pagehide')
  const later = await start()
  later.surviveFreshStart(() => [nobodys])
  later.tell('pagehide')
  // By now storage holds the words of `later`. The old page can't go on with its own and reloads;
  // its next `pagehide` must not write over the newer words either.
  page.tell('pageshow')
  expect(reload).toHaveBeenCalledOnce()
  page.tell('pagehide')
  expect((await start()).surviveFreshStart(() => [])).toEqual([nobodys])
})

test('words that nobody has asked for since the start are forgotten with their author', async () => {
  const before = await start()
  before.surviveFreshStart(() => [own, nobodys])
  before.tell('pagehide')
  const next = await start()
  next.forgetWordsOfOthers('anna')
  next.tell('pagehide')
  expect(sessionStorage.getItem('tavik.unsent-words')).toContain(own.text)
  // Comes while the page is hidden and its words are already stored. Anna's must stay away after
  // the return too, while words without an author outlast both calls.
  next.forgetWordsOfOthers('ben')
  next.tell('pageshow')
  next.tell('pagehide')
  expect((await start()).surviveFreshStart(() => [])).toEqual([nobodys])
})

import { newClientId } from '@/shared/clientId.ts'
import { type Clock, clock } from '@/shared/clock.ts'
import { createAddressMemory } from './createAddressMemory.ts'
import {
  createAddressReader,
  type PageAddress,
  type RouteTable,
  shownAddress,
} from './createAddressReader.ts'
import { type HistoryEntry, historyEntry, parseHistoryEntry } from './historyEntry.ts'

export interface StackPage extends PageAddress {
  /** Stays the same while the page is open, also after a reload. */
  key: string
}

type Pages = readonly StackPage[]

/** The part of `window` that holds the address and its history. */
export interface StackBrowser {
  history: Pick<History, 'state' | 'pushState' | 'replaceState' | 'go'>
  location: Pick<Location, 'pathname' | 'search'>
  sessionStorage: Pick<Storage, 'getItem' | 'setItem'>
  addEventListener(type: 'popstate', listener: () => void): void
}

/** Browsers forget the oldest of more than 50 entries. Pages deeper than this share the last entry. */
const LAST_POSITION = 40

/** A browser that refuses to step back says nothing. */
const ARRIVAL_TIMEOUT_MS = 1000

/**
 * The open pages, the one on top last. Every entry of the browser's history remembers the whole
 * stack, so Back, Forward, jumps and reload only have to show what their entry says.
 */
export function createPageStack(browser: StackBrowser, time: Clock = clock) {
  const { history, location } = browser
  const addressMemory = createAddressMemory(() => browser.sessionStorage)
  const listeners = new Set<() => void>()
  let readAddress = createAddressReader({ routes: [], notFound: url => url })

  let pages: Pages = []
  /** How many of the app's entries lie below the current one. */
  let position = 0

  /** A step back takes the browser a moment. Navigations asked for meanwhile wait for its end. */
  let rewind: { position: number; pages: Pages; cancelTimeout(): void } | null = null
  const waiting: (() => void)[] = []

  const open = (url: string): StackPage => ({ key: newClientId(), ...readAddress(url) })

  function reopen(entry: HistoryEntry): Pages {
    return entry.pages.map(
      ({ key, fullPath }) =>
        pages.find(page => page.key === key) ?? {
          key,
          ...readAddress(addressMemory.newest(key, fullPath)),
        },
    )
  }

  function show(next: Pages, how: 'pushState' | 'replaceState' = 'replaceState') {
    const top = next.at(-1)
    if (!top) return
    if (how === 'pushState') position += 1
    history[how](historyEntry(position, next), '', shownAddress(top))
    pages = next
    for (const listener of [...listeners]) listener()
  }

  function inTurn(navigation: () => void) {
    if (rewind) waiting.push(navigation)
    else navigation()
  }

  /** Shows fewer pages, in the entry that held that many. */
  function rewindTo(next: Pages) {
    const target = Math.min(position, next.length - 1)
    if (target === position) return show(next)
    const cancelTimeout = time.after(ARRIVAL_TIMEOUT_MS, () => arrive(next))
    rewind = { position: target, pages: next, cancelTimeout }
    history.go(target - position)
  }

  function arrive(next: Pages) {
    rewind?.cancelTimeout()
    rewind = null
    show(next)
    while (!rewind && waiting.length > 0) waiting.shift()?.()
  }

  function handlePopState() {
    const entry = parseHistoryEntry(history.state)
    // An entry that remembers nothing comes from a changed hash: it belongs to the page on top.
    position = entry?.position ?? position + 1

    if (rewind && position > rewind.position) history.go(rewind.position - position)
    else if (rewind?.position === position) arrive(rewind.pages)
    else arrive(entry ? reopen(entry) : pages)
  }

  return {
    /** Opens what the address bar names, or after a reload all that was open. */
    start(table: RouteTable) {
      readAddress = createAddressReader(table)
      browser.addEventListener('popstate', handlePopState)
      const entry = parseHistoryEntry(history.state)
      position = entry?.position ?? 0
      show(entry ? reopen(entry) : [open(location.pathname + location.search)])
    },

    push: (url: string) =>
      inTurn(() => show([...pages, open(url)], position < LAST_POSITION ? 'pushState' : 'replaceState')),

    replace: (url: string) => inTurn(() => show([...pages.slice(0, -1), open(url)])),

    /** Closes the pages on top, never the first one. */
    back: (delta = 1) =>
      inTurn(() => {
        const steps = Math.min(delta, pages.length - 1)
        if (steps > 0) rewindTo(pages.slice(0, -steps))
      }),

    /** Closes every page and opens this one, at the beginning of the browser's history. */
    reLaunch: (url: string) => inTurn(() => rewindTo([open(url)])),

    /**
     * Gives a page, by default the one on top, another query. The page stays as it is, and the history
     * gets no new entry. Another page's address changes nothing.
     */
    rewriteAddress(url: string, key = pages.at(-1)?.key) {
      inTurn(() => {
        const address = readAddress(url)
        const page = pages.find(candidate => candidate.key === key)
        if (!key || (page && page.path !== address.path)) return
        // Also for a page closed meanwhile: Forward can bring it back.
        addressMemory.remember(key, address.fullPath)
        if (page) show(pages.map(other => (other === page ? { ...page, ...address } : other)))
      })
    },

    /** While the browser steps back, the page that it will find: the one still shown has nothing more to say. */
    top: (): StackPage | null => (rewind?.pages ?? pages).at(-1) ?? null,

    pages: () => pages,

    subscribe(listener: () => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}

/*
 * Keeps the history as a list of entries with an index to the current one, and reads `location`
 * from that entry's url. `go` merely queues a step; `settle` carries out the queue in order and
 * calls the popstate listener after each step that lands. `travel` does both in one call.
 */
import type { StackBrowser } from './createPageStack.ts'

interface Entry {
  state: unknown
  url: string
}

/** A browser tab for tests. Steps through its history take effect at the next `settle`, as in a real one. */
export function fakeBrowser(url: string) {
  const entries: Entry[] = [{ state: null, url }]
  const stored = new Map<string, string>()
  let index = 0
  const steps: number[] = []
  let onPopState = () => {}

  const current = () => entries[index] as Entry
  const split = () => current().url.split('?')
  // Cuts off the entries ahead before it adds one, as a browser does: after Back from index 2 to
  // 1, a push lands at 2 and nothing is left to go Forward to.
  const add = (entry: Entry) => entries.splice(++index, Infinity, entry)

  const browser: StackBrowser = {
    history: {
      get state() {
        return current().state
      },
      pushState(state, _title, address) {
        // A copy, so that later changes to the caller's object don't reach the entry.
        add({ state: structuredClone(state), url: String(address) })
      },
      replaceState(state, _title, address) {
        entries[index] = { state: structuredClone(state), url: String(address) }
      },
      go: (delta = 0) => void steps.push(delta),
    },
    location: {
      get pathname() {
        return split()[0] ?? ''
      },
      get search() {
        return split()[1] ? `?${split()[1]}` : ''
      },
    },
    sessionStorage: {
      getItem: key => stored.get(key) ?? null,
      setItem: (key, value) => void stored.set(key, value),
    },
    addEventListener: (_type, listener) => {
      onPopState = listener
    },
  }

  return Object.assign(browser, {
    address: () => current().url,
    entriesBelow: () => index,
    /** The user's Back, Forward or a jump. */
    travel(delta: number) {
      browser.history.go(delta)
      this.settle()
    },
    changeHash(hash: string) {
      add({ state: null, url: current().url + hash })
      onPopState()
    },
    settle() {
      while (steps.length > 0) {
        const target = index + (steps.shift() ?? 0)
        // A step past either end is dropped without a popstate: from index 1, a step of -5 aims at
        // -4, where no entry lies.
        if (!entries[target]) continue
        index = target
        onPopState()
      }
    },
  })
}

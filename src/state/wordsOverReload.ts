import { recordsOf } from '@/shared/looseFields.ts'
import { parseStoredJson } from '@/shared/parseStoredJson.ts'

/** What a reload would end. `humanId` tells whose it is: null for somebody who hadn't signed in. */
type Words = readonly { humanId?: unknown }[]

const STORAGE_KEY = 'tavik.unsent-words'

/** As they were stored when the page was last hidden. */
let stored: string | null = null
/** From before the start. Taken out at once, so that nothing of it stays on the phone. */
let words: Words = recordsOf(parseStoredJson(takeOut()))
/** Until somebody wants them, the next reload takes them along, too. */
let collectWords = () => words

// Whoever loads the app anew: its user, the app itself, or the phone's shell with a new release.
window.addEventListener('pagehide', () => {
  const unsent = collectWords()
  stored = unsent.length > 0 ? JSON.stringify(unsent) : null
  try {
    if (stored) sessionStorage.setItem(STORAGE_KEY, stored)
    else sessionStorage.removeItem(STORAGE_KEY)
  } catch {
    stored = null
  }
})

// The browser's Back can bring a page back as it was left. Its words go on there, unless a later page has taken them.
window.addEventListener('pageshow', ({ persisted }) => {
  // The later page stores them only after this event.
  if (persisted) setTimeout(takeLaterWords)
})

function takeLaterWords() {
  const found = takeOut()
  if (found === stored) return
  words = recordsOf(parseStoredJson(found))
  collectWords = () => words
  location.reload()
}

/** `collect` gives what a reload would end, just before it. The answer is what it gave before the last one. */
export function surviveReload(collect: () => Words): unknown {
  collectWords = collect
  return words
}

/** Somebody has signed in, or out by hand. What was written before any login stays for whoever is next. */
export function forgetWordsOfOthers(humanId: string) {
  words = words.filter(one => one.humanId === null || one.humanId === humanId)
}

function takeOut(): string | null {
  try {
    const text = sessionStorage.getItem(STORAGE_KEY)
    sessionStorage.removeItem(STORAGE_KEY)
    return text
  } catch {
    return null
  }
}

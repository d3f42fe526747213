import { parseStoredJson } from '@/shared/parseStoredJson.ts'

const STORAGE_KEY = 'tavik.unsent-words'

/** From before the last fresh start. Taken out at once, so that nothing of it stays on the phone. */
const words = takeOut()
/** Until somebody wants them, the next fresh start takes them along, too. */
let collectWords: () => unknown = () => words

/** A new release takes the old files away. Only a fresh start finds the new ones. */
export function startAfresh() {
  try {
    sessionStorage.setItem(STORAGE_KEY, JSON.stringify(collectWords()))
  } catch {}
  location.reload()
}

/** `collect` gives what a fresh start would end, just before it. The answer is what it gave before the last one. */
export function surviveFreshStart(collect: () => unknown): unknown {
  collectWords = collect
  return words
}

function takeOut(): unknown {
  try {
    const stored = sessionStorage.getItem(STORAGE_KEY)
    sessionStorage.removeItem(STORAGE_KEY)
    return parseStoredJson(stored)
  } catch {
    return null
  }
}

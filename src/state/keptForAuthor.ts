import { kvStore } from '@/platform/kvStore.ts'
import { parseStoredJson } from '@/shared/parseStoredJson.ts'
import { asPlainObject } from '@/shared/values.ts'
import { type SessionStore, useSessionStore } from './sessionStore.ts'
import { forgetWordsOfOthers } from './wordsOverReload.ts'

const AUTHOR_KEY = 'tavik.kept-for'

/**
 * What people have sent and the server may not have, and the reports that they wait for. It stays on the phone when
 * a login ends by itself, for its author only: signing out by hand, or another person's login, deletes it, also where
 * its page was never opened.
 */
const KEPT_KEYS = [
  'tavik.chat.unsent',
  'tavik.chat.awaited',
  'tavik.onboarding.unsaved',
  'tavik.report-being-written',
] as const
type KeptKey = (typeof KEPT_KEYS)[number]

/** Called once, when the app starts. */
export function startForgettingAuthors() {
  const forget = () => Promise.allSettled([AUTHOR_KEY, ...KEPT_KEYS].map(kvStore.remove))

  async function handleLogin(humanId: string) {
    const author = await kvStore.get(AUTHOR_KEY)
    if (author === humanId) return
    if (author !== null) await forget()
    await kvStore.set(AUTHOR_KEY, humanId).catch(() => {})
  }

  const whoIsHere = ({ manualLoggedOut, humanId }: SessionStore) => (manualLoggedOut ? 'nobody' : humanId)
  useSessionStore.subscribe(
    whoIsHere,
    person => {
      if (person) forgetWordsOfOthers(person)
      if (person === 'nobody') void forget()
      else if (person) void handleLogin(person)
    },
    { fireImmediately: true },
  )
}

/** Where storage refuses it, it ends with the app. */
export async function keepForAuthor(key: KeptKey, value: unknown) {
  const { humanId } = useSessionStore.getState()
  if (humanId) await kvStore.set(key, JSON.stringify({ humanId, value })).catch(() => {})
}

/** Undefined where the person who is signed in has kept nothing. */
export async function readKept(key: KeptKey): Promise<unknown> {
  const kept = asPlainObject(parseStoredJson(await kvStore.get(key)))
  const { humanId } = useSessionStore.getState()
  return humanId && kept?.humanId === humanId ? kept.value : undefined
}

export const forgetKept = (key: KeptKey) => kvStore.remove(key)

import { type KvStore, kvStore } from '@/platform/kvStore.ts'
import { isPlainObject } from '@/shared/values.ts'
import { createStore } from './createStore.ts'

export interface SessionState {
  /** Whose token it is. Unknown where an older version stored the token alone, until the next refresh. */
  humanId: string | null
  token: string | null
  refreshToken: string | null
  boundOrgId: string | null
  /** The user signed out by hand; a session that ran out leaves this false. */
  manualLoggedOut: boolean
  /** Why the account is banned, as the chat shows it. */
  bannedNotice: string | null
  /** Counts logins and logouts, so that an answer to the person before can be told apart. */
  sessionNumber: number
}

export interface SessionStore extends SessionState {
  /** A login. */
  setSession(humanId: string, token: string, refreshToken: string): void
  /** The same login with new tokens. */
  renewSession(humanId: string, token: string, refreshToken: string): void
  /** What another tab of this browser has stored: new tokens, another login, or none. */
  followStored(stored: unknown): void
  setToken(token: string, refreshToken?: string | null): void
  setBoundOrg(boundOrgId: string | null): void
  setManualLoggedOut(manualLoggedOut: boolean): void
  setBannedNotice(bannedNotice: string | null): void
  clear(): void
}

export const SESSION_STORAGE_KEY = 'tavik.session'

const signedOut = { humanId: null, token: null, refreshToken: null, boundOrgId: null, bannedNotice: null }

export function createSessionStore(kv: KvStore) {
  return createStore<SessionStore>(
    set => ({
      ...signedOut,
      manualLoggedOut: false,
      sessionNumber: 0,
      setSession: (...session) =>
        set(state => {
          takeSession(state, ...session)
          state.sessionNumber += 1
        }),
      renewSession: (...session) => set(state => takeSession(state, ...session)),
      followStored: stored =>
        set(state => {
          const {
            humanId = null,
            token = null,
            refreshToken = null,
            manualLoggedOut = false,
          } = partOf(stored)
          const isSamePerson = humanId !== null && humanId === state.humanId
          if (token !== state.token && !(token && state.token && isSamePerson)) {
            Object.assign(state, signedOut)
            state.sessionNumber += 1
          }
          Object.assign(state, { humanId, token, refreshToken, manualLoggedOut })
        }),
      setToken: (token, refreshToken) =>
        set(state => {
          state.token = token
          if (refreshToken !== undefined) state.refreshToken = refreshToken
        }),
      setBoundOrg: boundOrgId => set({ boundOrgId }),
      setManualLoggedOut: manualLoggedOut => set({ manualLoggedOut }),
      setBannedNotice: bannedNotice => set({ bannedNotice }),
      clear: () =>
        set(state => {
          Object.assign(state, signedOut)
          state.sessionNumber += 1
        }),
    }),
    {
      name: SESSION_STORAGE_KEY,
      persist: {
        kv,
        version: 1,
        partialize: ({ humanId, token, refreshToken, manualLoggedOut }) => ({
          humanId,
          token,
          refreshToken,
          manualLoggedOut,
        }),
        merge: mergeSessionState,
      },
    },
  )
}

function takeSession(state: SessionState, humanId: string, token: string, refreshToken: string) {
  if (humanId !== state.humanId) state.bannedNotice = null
  Object.assign(state, { humanId, token, refreshToken, manualLoggedOut: false })
}

const partOf = (stored: unknown): Partial<SessionStore> => (isPlainObject(stored) ? stored : {})

/** A login that was quicker than the storage keeps its tokens. */
export function mergeSessionState(stored: unknown, current: SessionStore): SessionStore {
  const part = partOf(stored)
  return {
    ...current,
    ...part,
    humanId: (current.token ? current : part).humanId ?? null,
    token: current.token ?? part.token ?? null,
    refreshToken: current.refreshToken ?? part.refreshToken ?? null,
    manualLoggedOut: part.manualLoggedOut ?? current.manualLoggedOut,
  }
}

export const useSessionStore = createSessionStore(kvStore)

/** Taken at the start of a request and compared at its answer: another number means another login. */
export const currentSessionNumber = () => useSessionStore.getState().sessionNumber

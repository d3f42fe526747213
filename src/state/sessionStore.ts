import { kvStore } from '@/platform/kvStore.ts'
import { isPlainObject } from '@/shared/values.ts'
import { createStore, type KvStore } from './createStore.ts'

export interface SessionState {
  /** Unknown after a restart until the next login or refresh: a token alone counts as signed in. */
  humanId: string | null
  token: string | null
  refreshToken: string | null
  boundOrgId: string | null
  /** The user signed out by hand, which decides where the next start leads. */
  manualLoggedOut: boolean
  /** Why the account is banned, as the chat shows it. */
  bannedNotice: string | null
}

export interface SessionStore extends SessionState {
  setSession(humanId: string, token: string, refreshToken: string): void
  setToken(token: string, refreshToken?: string | null): void
  setBoundOrg(boundOrgId: string | null): void
  setManualLoggedOut(manualLoggedOut: boolean): void
  setBannedNotice(bannedNotice: string | null): void
  clear(): void
}

const signedOut = { humanId: null, token: null, refreshToken: null, boundOrgId: null, bannedNotice: null }

export function createSessionStore(kv: KvStore) {
  return createStore<SessionStore>(
    set => ({
      ...signedOut,
      manualLoggedOut: false,
      setSession: (humanId, token, refreshToken) =>
        set(state => {
          if (humanId !== state.humanId) state.bannedNotice = null
          Object.assign(state, { humanId, token, refreshToken, manualLoggedOut: false })
        }),
      setToken: (token, refreshToken) =>
        set(state => {
          state.token = token
          if (refreshToken !== undefined) state.refreshToken = refreshToken
        }),
      setBoundOrg: boundOrgId =>
        set(state => {
          state.boundOrgId = boundOrgId
        }),
      setManualLoggedOut: manualLoggedOut =>
        set(state => {
          state.manualLoggedOut = manualLoggedOut
        }),
      setBannedNotice: bannedNotice =>
        set(state => {
          state.bannedNotice = bannedNotice
        }),
      clear: () =>
        set(state => {
          Object.assign(state, signedOut)
        }),
    }),
    {
      name: 'tavik.session',
      persist: {
        kv,
        version: 1,
        partialize: ({ token, refreshToken, manualLoggedOut }) => ({ token, refreshToken, manualLoggedOut }),
        merge: mergeSessionState,
      },
    },
  )
}

/** A login that was quicker than the storage keeps its tokens. */
export function mergeSessionState(stored: unknown, current: SessionStore): SessionStore {
  const part: Partial<SessionStore> = isPlainObject(stored) ? stored : {}
  return {
    ...current,
    ...part,
    token: current.token ?? part.token ?? null,
    refreshToken: current.refreshToken ?? part.refreshToken ?? null,
    manualLoggedOut: part.manualLoggedOut ?? current.manualLoggedOut,
  }
}

export const useSessionStore = createSessionStore(kvStore)

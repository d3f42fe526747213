/*
 * Holds one invite code, null until it is set. `emptyPersonalData` calls `clear`, so that whoever
 * signs in next doesn't share the former person's code.
 */
import { createStore } from './createStore.ts'

export interface InviteStore {
  /** The signed-in user's own code, for the links they share. */
  code: string | null
  setCode(code: string | null): void
  clear(): void
}

export const createInviteStore = () =>
  createStore<InviteStore>(
    set => ({
      code: null,
      setCode: code => set({ code }),
      clear: () => set({ code: null }),
    }),
    { name: 'invite' },
  )

export const useInviteStore = createInviteStore()

export const useInviteCode = () => useInviteStore(state => state.code)

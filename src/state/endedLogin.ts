import { useSessionStore } from './sessionStore.ts'

let ended: { humanId: string | null; address: string } | null = null

/** Called before the session goes: whose login ends by itself, and on which page. */
export function noteEndedLogin(address: string) {
  ended = { humanId: useSessionStore.getState().humanId, address }
}

/** False where nobody knows whose login it was: sessions of earlier versions don't say. */
export const hasEndedForAnother = (address: string, humanId: string | null) =>
  ended !== null && ended.humanId !== null && ended.address === address && ended.humanId !== humanId

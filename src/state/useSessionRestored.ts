import { useSyncExternalStore } from 'react'
import { useSessionStore } from './sessionStore.ts'

/** False until the session of the last visit has been read: before that, nobody knows who is signed in. */
export function useSessionRestored(): boolean {
  return useSyncExternalStore(subscribe, isRestored)
}

const { persist } = useSessionStore
const isRestored = () => persist?.hasHydrated() ?? true
const subscribe = (listener: () => void) => persist?.onFinishHydration(listener) ?? (() => {})

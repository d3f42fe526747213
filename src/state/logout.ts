import { useInviteStore } from './inviteStore.ts'
import { queryClient } from './queryClient.ts'
import { useSessionStore } from './sessionStore.ts'

/** Takes whose login ends. */
type Task = (humanId: string | null) => void

const cleanups = new Set<Task>()
const personalData = new Set<Task>()

/** For what still works in the user's name, such as an open stream: stopped before the session goes. */
export function registerLogoutCleanup(cleanup: Task): () => void {
  cleanups.add(cleanup)
  return () => void cleanups.delete(cleanup)
}

/** For what a module remembers of the user: emptied with the logout, and before someone else signs in. */
export function registerPersonalData(empty: Task): () => void {
  personalData.add(empty)
  return () => void personalData.delete(empty)
}

export function logoutReset() {
  const { humanId, clear } = useSessionStore.getState()
  runAll(cleanups, humanId)
  clear()
  emptyPersonalData(humanId)
}

export function logoutManually() {
  logoutReset()
  useSessionStore.getState().setManualLoggedOut(true)
}

/** Someone signs in where another person never signed out. */
export function forgetPreviousPerson(humanId: string | null) {
  runAll(cleanups, humanId)
  emptyPersonalData(humanId)
}

function emptyPersonalData(humanId: string | null) {
  queryClient.clear()
  useInviteStore.getState().clear()
  runAll(personalData, humanId)
}

/** One that fails must not keep the others, or the logout itself, from happening. */
function runAll(tasks: ReadonlySet<Task>, humanId: string | null) {
  for (const task of [...tasks]) {
    try {
      task(humanId)
    } catch {}
  }
}

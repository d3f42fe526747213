import { useInviteStore } from './inviteStore.ts'
import { queryClient } from './queryClient.ts'
import { useSessionStore } from './sessionStore.ts'

type Task = () => void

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
  runAll(cleanups)
  useSessionStore.getState().clear()
  emptyPersonalData()
}

export function logoutManually() {
  logoutReset()
  useSessionStore.getState().setManualLoggedOut(true)
}

/** Someone signs in where another person never signed out. */
export function forgetPreviousPerson() {
  runAll(cleanups)
  emptyPersonalData()
}

function emptyPersonalData() {
  queryClient.clear()
  useInviteStore.getState().clear()
  runAll(personalData)
}

/** One that fails must not keep the others, or the logout itself, from happening. */
function runAll(tasks: ReadonlySet<Task>) {
  for (const task of [...tasks]) {
    try {
      task()
    } catch {}
  }
}

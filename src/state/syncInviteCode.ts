import { quietApiClient } from '@/api/apiClient.ts'
import { useInviteStore } from './inviteStore.ts'
import { currentSessionNumber } from './sessionStore.ts'

/** Keeps the invite code that of the signed-in user. */
export async function syncInviteCode(token: string | null) {
  if (!token) return useInviteStore.getState().clear()
  // Sharing works without a code.
  await loadInviteCode().catch(() => {})
}

let loading: { sessionNumber: number; code: Promise<string | null> } | null = null

/**
 * The code of the signed-in user, made if they have none yet; null when they aren't the one signed in any more. Who
 * asks meanwhile gets the same answer: two at once would make two codes.
 */
export function loadInviteCode(): Promise<string | null> {
  const sessionNumber = currentSessionNumber()
  if (loading?.sessionNumber === sessionNumber) return loading.code
  const code = requestInviteCode(sessionNumber).finally(() => {
    if (loading?.code === code) loading = null
  })
  loading = { sessionNumber, code }
  return code
}

async function requestInviteCode(sessionNumber: number): Promise<string | null> {
  const isSuperseded = () => currentSessionNumber() !== sessionNumber
  let invite = await quietApiClient.getMyInviteCode()
  if (isSuperseded()) return null
  if (!invite?.code) invite = await quietApiClient.createInviteCode()
  if (isSuperseded()) return null
  useInviteStore.getState().setCode(invite.code)
  return invite.code
}

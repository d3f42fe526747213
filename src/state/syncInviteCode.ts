import { quietApiClient } from '@/api/apiClient.ts'
import { useInviteStore } from './inviteStore.ts'
import { currentSessionNumber } from './sessionStore.ts'

/** Keeps the invite code that of the signed-in user. */
export async function syncInviteCode(token: string | null) {
  if (!token) return useInviteStore.getState().clear()
  // Sharing works without a code.
  await loadInviteCode().catch(() => {})
}

/** The code of the signed-in user, made if they have none yet; null when they aren't the one signed in any more. */
export async function loadInviteCode(): Promise<string | null> {
  const sessionNumber = currentSessionNumber()
  const isSuperseded = () => currentSessionNumber() !== sessionNumber
  let invite = await quietApiClient.getMyInviteCode()
  if (isSuperseded()) return null
  if (!invite?.code) invite = await quietApiClient.createInviteCode()
  if (isSuperseded()) return null
  useInviteStore.getState().setCode(invite.code)
  return invite.code
}

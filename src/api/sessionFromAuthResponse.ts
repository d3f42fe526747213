import type { AuthResponse } from '@/shared/AuthSession.ts'

/** A login's answer as the session store keeps it. */
export function sessionFromAuthResponse({ session }: AuthResponse) {
  return {
    humanId: session.actor.tavikUserId,
    token: session.accessToken,
    refreshToken: session.refreshToken,
    boundOrgId: session.actor.boundOrgId,
  }
}

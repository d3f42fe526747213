import { settings } from '@config/settings'
import type { AuthSession } from '@/shared/AuthSession.ts'

export type SessionInvalidReason = 'missing_refresh_token' | 'refresh_failed' | 'replayed_unauthorized'

/** What the session store lends to the requests, so that they can renew or end the session. */
export interface AuthRefreshHooks {
  /** Changes with each login and each logout, never with a refresh. */
  sessionNumber(): number
  getRefreshToken(): string | null | undefined | Promise<string | null | undefined>
  onSessionRefreshed(session: AuthSession): void | Promise<void>
  onSessionInvalid?(reason: SessionInvalidReason): void | Promise<void>
}

export interface ApiConfig {
  baseUrl: string
  paymentClientSurface: string
  /** Copied into every backend request; holds `Authorization` while someone is signed in. */
  defaultHeaders: Record<string, string>
  authRefresh?: AuthRefreshHooks
}

export const apiConfig: ApiConfig = {
  baseUrl: `${settings.apiOrigin}/api`,
  paymentClientSurface: 'native_shell',
  defaultHeaders: { 'x-tavik-client': 'user-ui' },
}

import { CHAT_PAGE_PATH, HOME_PAGE_PATH, LOGIN_PAGE_PATH, ONBOARDING_PAGE_PATH } from '@/shared/pagePaths.ts'

/**
 * Where the start of the app leads: to the onboarding where it isn't over yet.
 * A mini-program signs in by itself, unless the user signed out there.
 */
export function landingTarget(
  environment: 'h5' | 'weapp',
  token: string | null,
  manualLoggedOut: boolean,
  isInOnboarding = false,
): string {
  if (token) return isInOnboarding ? ONBOARDING_PAGE_PATH : HOME_PAGE_PATH
  if (environment === 'h5') return LOGIN_PAGE_PATH
  return manualLoggedOut ? CHAT_PAGE_PATH : 'auto-login'
}

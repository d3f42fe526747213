import { HOME_PAGE_PATH, PAYMENT_HANDOFF_PAGE_PATH } from '@/shared/pagePaths.ts'
import { hasEndedForAnother } from '@/state/endedLogin.ts'

/**
 * Where `redirect` leads this person: nobody has any business on the page where another one's login has just ended.
 * Only a payment that was handed over waits for whoever began it.
 */
export function ownWayBack(redirect: string, humanId: string | null): string {
  const isOthers = hasEndedForAnother(redirect, humanId) && !redirect.startsWith(PAYMENT_HANDOFF_PAGE_PATH)
  return isOthers ? HOME_PAGE_PATH : redirect
}

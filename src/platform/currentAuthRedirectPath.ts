import { pageStack } from '@/pagestack/pageStack.ts'
import { CHAT_PAGE_PATH, LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'

/** Where to come back to after a login: the page on top, unless it is the login page itself. */
export function currentAuthRedirectPath(fallback: string = CHAT_PAGE_PATH): string {
  const path = pageStack.top()?.fullPath ?? ''
  return path.startsWith('/pages/') && !path.startsWith(LOGIN_PAGE_PATH) ? path : fallback
}

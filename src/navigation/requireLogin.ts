import { currentAuthRedirectPath } from '@/platform/currentAuthRedirectPath.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useSessionStore } from '@/state/sessionStore.ts'

/** Whether someone is signed in; if not, the login page takes this page's place and leads back to `redirect`. */
export function requireLogin(redirect = currentAuthRedirectPath()): boolean {
  if (useSessionStore.getState().token) return true
  routeNavigator.replace(LOGIN_PAGE_PATH, { redirect })
  return false
}

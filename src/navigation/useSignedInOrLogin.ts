import { LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useSessionRestored } from '@/state/useSessionRestored.ts'
import { useReplacePage } from './useReplacePage.ts'

/** For pages that, unlike others of an account, aren't returned to after the login. */
export function useSignedInOrLogin(): boolean {
  const isRestored = useSessionRestored()
  const hasToken = useSessionStore(({ token }) => token !== null)
  useReplacePage(isRestored && !hasToken ? LOGIN_PAGE_PATH : null)
  return isRestored && hasToken
}

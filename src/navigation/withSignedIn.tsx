import type { ComponentType } from 'react'
import { LOGIN_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useSessionRestored } from '@/state/useSessionRestored.ts'
import { useReplacePage } from './useReplacePage.ts'

/**
 * For pages that, unlike those behind `withLoginRequired`, aren't returned to after the login.
 * Another login starts them anew, too: it may be another person's.
 */
export function withSignedIn(Page: ComponentType) {
  return function SignedInPage() {
    const isRestored = useSessionRestored()
    const hasToken = useSessionStore(({ token }) => token !== null)
    const sessionNumber = useSessionStore(session => session.sessionNumber)
    useReplacePage(isRestored && !hasToken ? LOGIN_PAGE_PATH : null)
    return isRestored && hasToken ? <Page key={sessionNumber} /> : null
  }
}

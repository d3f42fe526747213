import { type ComponentType, useEffect } from 'react'
import { currentAuthRedirectPath } from '@/platform/currentAuthRedirectPath.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useSessionRestored } from '@/state/useSessionRestored.ts'
import { requireLogin } from './requireLogin.ts'
import { usePageOnTop } from './usePageOnTop.ts'

/** Shows the page to signed-in users only; everyone else signs in first and comes back to it. */
export function withLoginRequired<Props extends object>(Page: ComponentType<Props>, defaultRedirect: string) {
  function GatedPage(props: Props) {
    const isRestored = useSessionRestored()
    const token = useSessionStore(session => session.token)
    const sessionNumber = useSessionStore(session => session.sessionNumber)
    const isOnTop = usePageOnTop()
    const isSignedOut = isRestored && !token

    useEffect(() => {
      // Several gated pages can be open. Only the one on top sends to the login, or the way back would be lost.
      if (isSignedOut && isOnTop) requireLogin(currentAuthRedirectPath(defaultRedirect))
    }, [isSignedOut, isOnTop])

    // Another login starts the page anew: it may be another person's.
    return isRestored && token ? <Page key={sessionNumber} {...props} /> : null
  }
  GatedPage.displayName = `withLoginRequired(${Page.displayName || Page.name || 'Page'})`
  return GatedPage
}

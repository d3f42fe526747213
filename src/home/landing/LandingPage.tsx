import { useEffect } from 'react'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { readKept } from '@/state/keptForAuthor.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useSessionRestored } from '@/state/useSessionRestored.ts'
import { landingTarget } from './landingTarget.ts'
import { Splash } from './Splash.tsx'

async function leadOn() {
  const isInOnboarding = (await readKept('tavik.onboarding.unsaved')) !== undefined
  const { token, manualLoggedOut } = useSessionStore.getState()
  routeNavigator.replace(landingTarget('h5', token, manualLoggedOut, isInOnboarding))
}

/** Stands until it is known who is here, and leads on at once. */
function LandingPage() {
  const isRestored = useSessionRestored()
  useInviteShareMessage()

  useEffect(() => {
    if (isRestored) void leadOn()
  }, [isRestored])

  return <Splash />
}

export default wrapPage(LandingPage)

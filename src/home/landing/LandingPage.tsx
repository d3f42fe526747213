import { useEffect, useState } from 'react'
import { useInviteShareMessage } from '@/navigation/useInviteShareMessage.ts'
import { useReplacePage } from '@/navigation/useReplacePage.ts'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { sleep } from '@/shared/clock.ts'
import { readKept } from '@/state/keptForAuthor.ts'
import { useSessionStore } from '@/state/sessionStore.ts'
import { useSessionRestored } from '@/state/useSessionRestored.ts'
import { landingTarget } from './landingTarget.ts'
import { Splash } from './Splash.tsx'

const PATIENCE_MS = 3000

async function findTarget() {
  const isInOnboarding = (await readKept('tavik.onboarding.unsaved')) !== undefined
  // They may have told everything elsewhere: with their profile at hand, the onboarding leads on before it is seen.
  if (isInOnboarding) await Promise.race([fetchProfile(), sleep(PATIENCE_MS)])
  const { token, manualLoggedOut } = useSessionStore.getState()
  return landingTarget('h5', token, manualLoggedOut, isInOnboarding)
}

/** Without an answer the onboarding asks again. */
const fetchProfile = () =>
  import('@/state/hooks/profileHooks.ts').then(({ loadProfileMe }) => loadProfileMe()).catch(() => {})

/** Stands until it is known who is here, and leads on at once. */
function LandingPage() {
  const isRestored = useSessionRestored()
  useInviteShareMessage()

  const [target, setTarget] = useState<string>()
  useEffect(() => {
    if (isRestored) void findTarget().then(setTarget)
  }, [isRestored])
  // A login that has ended meanwhile has led on already.
  useReplacePage(target)

  return <Splash />
}

export default wrapPage(LandingPage)

import { useState } from 'react'
import { clock } from '@/shared/clock.ts'
import { prefetchHomeDailyKeywords } from '@/state/hooks/homeHooks.ts'
import { useSetMyGender, useUpdateProfileIdentity } from '@/state/hooks/profileHooks.ts'
import { useUpsertSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { buildSelfBirthBody, displayNameOrAnonymous, type OnboardingForm } from './onboardingForm.ts'

/** Shorter, the generating screen would only flash up. */
const GENERATING_MIN_MS = 2800

export function useFinishOnboarding() {
  const [isFinished, setFinished] = useState(false)
  const { mutateAsync: setMyGender } = useSetMyGender()
  const { mutateAsync: upsertSelfSubject } = useUpsertSelfSubject()
  const { mutateAsync: updateIdentity } = useUpdateProfileIdentity()

  /** One save after the other. A failed one, of which the request itself tells the user, holds nobody back. */
  async function save({ gender, birth, displayName }: OnboardingForm) {
    const saves: (() => Promise<unknown>)[] = []
    if (gender) {
      saves.push(
        () => setMyGender(gender),
        () => upsertSelfSubject(buildSelfBirthBody(gender, birth)),
      )
    }
    saves.push(() => updateIdentity({ displayName: displayNameOrAnonymous(displayName) }))

    const startedIn = currentSessionNumber()
    for (const saveNext of saves) {
      // After a logout the rest would go to whoever signs in next.
      if (currentSessionNumber() !== startedIn) return
      await saveNext().catch(() => {})
    }
    void prefetchHomeDailyKeywords()
  }

  async function finish(form: OnboardingForm) {
    await Promise.all([save(form), new Promise<void>(resolve => clock.after(GENERATING_MIN_MS, resolve))])
    setFinished(true)
  }
  return { isFinished, finish }
}

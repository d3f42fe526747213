import { useEffect, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { formatHttpErrorToast } from '@/api/failures/formatHttpErrorToast.ts'
import { isRefusal } from '@/api/failures/requestFailures.ts'
import { notifier } from '@/platform/notifier.ts'
import { hasBirth } from '@/shared/birth/BirthValue.ts'
import { clock, sleep } from '@/shared/clock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import { prefetchHomeDailyKeywords } from '@/state/hooks/homeHooks.ts'
import { reloadProfileMe, useSetMyGender, useUpdateProfileIdentity } from '@/state/hooks/profileHooks.ts'
import { useUpsertSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { buildSelfBirthBody, displayNameOrAnonymous, type OnboardingForm } from './onboardingForm.ts'
import { forgetUnsavedOnboarding, keepUnsavedOnboarding } from './unsavedOnboarding.ts'

/** Shorter, the generating screen would only flash up. */
const GENERATING_MIN_MS = 2800

const MAX_REPEATS = 2
const REPEAT_PAUSE_MS = 400

type Progress = 'saving' | 'failed' | 'finished'

/**
 * Saves what a new user has told. Nobody is asked for it again, so it stays on the phone until the server has it or
 * has refused it. By then the user may have told something newer elsewhere, which stays.
 */
export function useFinishOnboarding(form: OnboardingForm) {
  const [progress, setProgress] = useState<Progress>('saving')
  const { mutateAsync: setMyGender } = useSetMyGender(quietApiClient)
  const { mutateAsync: upsertSelfSubject } = useUpsertSelfSubject()
  const { mutateAsync: updateIdentity } = useUpdateProfileIdentity(quietApiClient)

  function savesFor(profile: ProfileOverview) {
    const { gender, birth, displayName, formerName } = form
    const isRenamed = formerName !== undefined && formerName !== profile.identity.displayName
    const saves: (() => Promise<unknown>)[] = []
    if (gender && !hasBirth(profile.self))
      saves.push(() => upsertSelfSubject(buildSelfBirthBody(gender, birth)))
    if (!isRenamed) saves.push(() => updateIdentity({ displayName: displayNameOrAnonymous(displayName) }))
    // Whoever has a gender counts as welcomed: it comes last, and only after the others.
    if (gender) saves.push(() => setMyGender(gender))
    return saves
  }

  async function finish() {
    setProgress('saving')
    const standsLongEnough = sleep(GENERATING_MIN_MS)
    const send = createSending()
    try {
      const profile = await send(reloadProfileMe)
      // Everything was told again meanwhile, here or on another phone.
      const isWelcomed = profile.gender !== null
      if (!isWelcomed) tellFailure(await sendAll(savesFor(profile), send))
      void forgetUnsavedOnboarding()
      void prefetchHomeDailyKeywords()
      if (!isWelcomed) await standsLongEnough
      setProgress('finished')
    } catch {
      await standsLongEnough
      setProgress('failed')
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, with the form as it was sent
  useEffect(() => void keepUnsavedOnboarding(form).then(finish), [])

  return { progress, retry: finish, leave: () => setProgress('finished') }
}

type Send = <Answer>(request: () => Promise<Answer>) => Promise<Answer>

/** For one login only. What gets lost is repeated while the generating screen stands anyway. */
function createSending(): Send {
  const startedIn = currentSessionNumber()
  const repeatUntilMs = clock.now() + GENERATING_MIN_MS
  function checkLogin() {
    if (startedIn !== currentSessionNumber()) throw new Error('The login has ended')
  }

  return async request => {
    for (let repeats = 0; ; repeats++) {
      // The rest would go to whoever signs in next.
      checkLogin()
      try {
        return await request()
      } catch (error) {
        // What is refused for want of a login isn't turned down.
        checkLogin()
        const isInTime = clock.now() + REPEAT_PAUSE_MS < repeatUntilMs
        if (isRefusal(error) || repeats === MAX_REPEATS || !isInTime) throw error
        await sleep(REPEAT_PAUSE_MS)
      }
    }
  }
}

/** One that is refused keeps no other from being sent. Answers the first refusal. */
async function sendAll(saves: readonly (() => Promise<unknown>)[], send: Send): Promise<unknown> {
  let refusal: unknown
  for (const save of saves) {
    try {
      await send(save)
    } catch (error) {
      if (!isRefusal(error)) throw error
      refusal ??= error
    }
  }
  return refusal
}

function tellFailure(error: unknown) {
  if (error instanceof HttpError)
    notifier.toast(formatHttpErrorToast(error, { dev: false }), { duration: 3000 })
}

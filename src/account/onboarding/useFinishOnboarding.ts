import { useEffect, useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { formatHttpErrorToast } from '@/api/failures/formatHttpErrorToast.ts'
import { isRefusal } from '@/api/failures/requestFailures.ts'
import { notifier } from '@/platform/notifier.ts'
import { clock, sleep } from '@/shared/clock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { prefetchHomeDailyKeywords } from '@/state/hooks/homeHooks.ts'
import { useSetMyGender, useUpdateProfileIdentity } from '@/state/hooks/profileHooks.ts'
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
 * has refused it.
 */
export function useFinishOnboarding(form: OnboardingForm, isFromEarlierStart: boolean) {
  const [progress, setProgress] = useState<Progress>('saving')
  const { mutateAsync: setMyGender } = useSetMyGender(quietApiClient)
  const { mutateAsync: upsertSelfSubject } = useUpsertSelfSubject()
  const { mutateAsync: updateIdentity } = useUpdateProfileIdentity(quietApiClient)

  /** False while something is still to be saved. */
  async function save(): Promise<boolean> {
    const { gender, birth, displayName } = form
    // Whoever has a gender counts as welcomed: it comes last, and only after the others.
    const saves: (() => Promise<unknown>)[] = [
      () => updateIdentity({ displayName: displayNameOrAnonymous(displayName) }),
    ]
    if (gender) {
      saves.unshift(() => upsertSelfSubject(buildSelfBirthBody(gender, birth)))
      saves.push(() => setMyGender(gender))
    }

    const startedIn = currentSessionNumber()
    const repeatUntilMs = clock.now() + GENERATING_MIN_MS
    let refusal: unknown
    for (const saveNext of saves) {
      try {
        await repeated(saveNext, repeatUntilMs)
      } catch (error) {
        // After a logout the rest would go to whoever signs in next.
        if (startedIn !== currentSessionNumber() || !isRefusal(error)) return false
        refusal ??= error
      }
      if (startedIn !== currentSessionNumber()) return false
    }
    void forgetUnsavedOnboarding()
    tellFailure(refusal)
    void prefetchHomeDailyKeywords()
    return true
  }

  async function finish() {
    setProgress('saving')
    const [isSaved] = await Promise.all([save(), sleep(GENERATING_MIN_MS)])
    setProgress(isSaved ? 'finished' : 'failed')
  }

  async function begin() {
    if (isFromEarlierStart) {
      const profile = await quietApiClient.getProfile().catch(() => null)
      // Told again meanwhile, here or on another phone: that is newer.
      if (profile?.gender) {
        void forgetUnsavedOnboarding()
        return setProgress('finished')
      }
    } else await keepUnsavedOnboarding(form)
    await finish()
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, with the form as it was sent
  useEffect(() => void begin(), [])

  return { progress, retry: finish, leave: () => setProgress('finished') }
}

async function repeated(save: () => Promise<unknown>, untilMs: number) {
  for (let repeats = 0; ; repeats++) {
    try {
      return await save()
    } catch (error) {
      const isInTime = clock.now() + REPEAT_PAUSE_MS < untilMs
      if (isRefusal(error) || repeats === MAX_REPEATS || !isInTime) throw error
      await sleep(REPEAT_PAUSE_MS)
    }
  }
}

function tellFailure(error: unknown) {
  if (error instanceof HttpError)
    notifier.toast(formatHttpErrorToast(error, { dev: false }), { duration: 3000 })
}

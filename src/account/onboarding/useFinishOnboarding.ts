import { useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { formatHttpErrorToast } from '@/api/formatHttpErrorToast.ts'
import { isRefusal } from '@/api/requestFailures.ts'
import { notifier } from '@/platform/notifier.ts'
import { clock } from '@/shared/clock.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { prefetchHomeDailyKeywords } from '@/state/hooks/homeHooks.ts'
import { useSetMyGender, useUpdateProfileIdentity } from '@/state/hooks/profileHooks.ts'
import { useUpsertSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { buildSelfBirthBody, displayNameOrAnonymous, type OnboardingForm } from './onboardingForm.ts'

/** Shorter, the generating screen would only flash up. */
const GENERATING_MIN_MS = 2800

const MAX_REPEATS = 2
const REPEAT_PAUSE_MS = 400

const pause = (ms: number) => new Promise<void>(resolve => clock.after(ms, resolve))

export function useFinishOnboarding() {
  const [isFinished, setFinished] = useState(false)
  const { mutateAsync: setMyGender } = useSetMyGender(quietApiClient)
  const { mutateAsync: upsertSelfSubject } = useUpsertSelfSubject(quietApiClient)
  const { mutateAsync: updateIdentity } = useUpdateProfileIdentity(quietApiClient)

  /** One save after the other. A failed one holds nobody back. */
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
    const repeatUntilMs = clock.now() + GENERATING_MIN_MS
    const failures: unknown[] = []
    for (const saveNext of saves) {
      // After a logout the rest would go to whoever signs in next.
      const saveOwn = async () => startedIn === currentSessionNumber() && saveNext()
      await repeated(saveOwn, repeatUntilMs).catch(error => failures.push(error))
    }
    if (startedIn !== currentSessionNumber()) return
    tellFailure(failures[0])
    void prefetchHomeDailyKeywords()
  }

  async function finish(form: OnboardingForm) {
    await Promise.all([save(form), pause(GENERATING_MIN_MS)])
    setFinished(true)
  }
  return { isFinished, finish }
}

/** Nobody is asked for their birth and name again, so one lost request must not lose them. */
async function repeated(save: () => Promise<unknown>, untilMs: number) {
  for (let repeats = 0; ; repeats++) {
    try {
      return await save()
    } catch (error) {
      const isInTime = clock.now() + REPEAT_PAUSE_MS < untilMs
      if (isRefusal(error) || repeats === MAX_REPEATS || !isInTime) throw error
      await pause(REPEAT_PAUSE_MS)
    }
  }
}

function tellFailure(error: unknown) {
  if (error instanceof HttpError)
    notifier.toast(formatHttpErrorToast(error, { dev: false }), { duration: 3000 })
}

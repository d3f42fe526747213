/*
 * Reduces the consent query, the saving of an answer and a dismissed failure to one state for the
 * dialog, derived anew at each render.
 */
import { useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { useTrainingConsent, useUpdateTrainingConsent } from '@/state/hooks/trainingConsentHooks.ts'
import type { ConsentOutcome } from './TrainingConsentDialog.tsx'

type ConsentQuestion = 'loading' | 'failed' | 'open' | 'answered'

/** Whether the user has said if their data may improve the readings. The onboarding waits for the answer. */
export function useConsentQuestion() {
  const consent = useTrainingConsent(quietApiClient)
  const update = useUpdateTrainingConsent()
  const [isFailureDismissed, setFailureDismissed] = useState(false)

  function question(): ConsentQuestion {
    // Loaded data comes before a dismissed failure, so a later successful load can still open the
    // question.
    if (consent.data) return consent.data.updatedAt === null ? 'open' : 'answered'
    if (isFailureDismissed) return 'answered'
    // The error count isn't reset by a new fetch, so a reload after a failure stays at failed
    // instead of going back to loading.
    return consent.errorUpdateCount > 0 ? 'failed' : 'loading'
  }

  return {
    question: question(),
    isSaving: update.isPending,
    isReloading: consent.isFetching,
    settle(outcome: ConsentOutcome) {
      // A second answer is dropped while the first is being saved.
      if (!update.isPending) update.mutate({ granted: outcome === 'agree' })
    },
    reload() {
      if (!consent.isFetching) void consent.refetch()
    },
    dismissFailure: () => setFailureDismissed(true),
  }
}

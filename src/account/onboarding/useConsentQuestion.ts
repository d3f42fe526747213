import { useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { notifier } from '@/platform/notifier.ts'
import { useTrainingConsent, useUpdateTrainingConsent } from '@/state/hooks/trainingConsentHooks.ts'
import type { ConsentOutcome } from './TrainingConsentDialog.tsx'

type ConsentQuestion = 'loading' | 'failed' | 'open' | 'answered'

/** Whether the user has said if their data may improve the readings. The onboarding waits for the answer. */
export function useConsentQuestion() {
  const consent = useTrainingConsent(true, quietApiClient)
  const update = useUpdateTrainingConsent()
  const [isFailureDismissed, setFailureDismissed] = useState(false)

  function question(): ConsentQuestion {
    if (consent.data) return consent.data.updatedAt === null ? 'open' : 'answered'
    if (isFailureDismissed) return 'answered'
    return consent.errorUpdateCount > 0 ? 'failed' : 'loading'
  }

  return {
    question: question(),
    isSaving: update.isPending,
    isReloading: consent.isFetching,
    settle(outcome: ConsentOutcome) {
      if (update.isPending) return
      const onError = () => notifier.toast('设置失败,请重试')
      update.mutate({ granted: outcome === 'agree' }, { onError })
    },
    reload() {
      if (!consent.isFetching) void consent.refetch()
    },
    dismissFailure: () => setFailureDismissed(true),
  }
}

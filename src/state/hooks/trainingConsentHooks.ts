import { useMutation, useQuery, useQueryClient } from '@tanstack/react-query'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import { settleLostAnswer } from '@/api/failures/settleLostAnswer.ts'
import type { TrainingConsent } from '@/api/profileEndpoints.ts'
import { notifier } from '@/platform/notifier.ts'
import { clock } from '@/shared/clock.ts'
import { queryKeys } from '../queryKeys.ts'
import { currentSessionNumber } from '../sessionStore.ts'

const queryKey = queryKeys.trainingConsentMe()

/** A page that shows the failure itself passes the quiet client. */
export const useTrainingConsent = (client = apiClient) =>
  useQuery({ queryKey, queryFn: () => client.getTrainingConsent() })

/** The decision shows at once. One that can't be saved is taken back, with a word about it. */
export function useUpdateTrainingConsent() {
  const cache = useQueryClient()
  return useMutation({
    mutationFn: saveDecision,
    async onMutate({ granted }) {
      const startedIn = currentSessionNumber()
      await cache.cancelQueries({ queryKey })
      const previous = cache.getQueryData<TrainingConsent>(queryKey)
      const updatedAt = previous?.updatedAt ?? new Date(clock.now()).toISOString()
      cache.setQueryData<TrainingConsent>(queryKey, { granted, updatedAt })
      return { previous, startedIn }
    },
    onError(_, __, context) {
      if (context?.startedIn !== currentSessionNumber()) return
      if (context.previous) {
        cache.setQueryData(queryKey, context.previous)
        // Without a line nobody knows yet whether the server has acted: it is asked once there is one.
        void cache.invalidateQueries({ queryKey, refetchType: 'none' })
      } else void cache.resetQueries({ queryKey })
      notifier.toast('设置失败,请重试')
    },
    onSuccess(_, __, { startedIn }) {
      if (startedIn === currentSessionNumber()) void cache.invalidateQueries({ queryKey })
    },
  })
}

const saveDecision = ({ granted }: { granted: boolean }) =>
  settleLostAnswer(quietApiClient.updateTrainingConsent({ granted }), async () => {
    const stored = await quietApiClient.getTrainingConsent()
    return stored.updatedAt !== null && stored.granted === granted
  })

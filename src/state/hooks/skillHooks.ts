import { useQuery } from '@tanstack/react-query'
import { quietApiClient } from '@/api/apiClient.ts'
import { entriesOf } from '@/shared/looseFields.ts'
import { queryKeys } from '../queryKeys.ts'

export const useSkillAvailability = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.skillAvailabilityMe(),
    queryFn: () => quietApiClient.getMySkillAvailability(),
    enabled,
  })

export const useScenarios = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.scenariosMe(),
    queryFn: async () => {
      const list = await quietApiClient.getMyScenarios()
      return { ...list, scenarios: entriesOf(list?.scenarios) }
    },
    staleTime: Number.POSITIVE_INFINITY,
    enabled,
  })

/*
 * Reads the user's skill availability and scenarios, which differ in how long an answer counts as
 * fresh.
 */
import { useQuery } from '@tanstack/react-query'
import { quietApiClient } from '@/api/apiClient.ts'
import { queryKeys } from '../queryKeys.ts'

export const useSkillAvailability = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.skillAvailabilityMe(),
    queryFn: () => quietApiClient.getMySkillAvailability(),
    enabled,
  })

/**
 * These don't go stale with time; an invalidation of the key makes them load again.
 */
export const useScenarios = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.scenariosMe(),
    queryFn: () => quietApiClient.getMyScenarios(),
    staleTime: Number.POSITIVE_INFINITY,
    enabled,
  })

import { useQuery } from '@tanstack/react-query'
import { quietApiClient } from '@/api/apiClient.ts'
import { isOneOf } from '@/shared/values.ts'
import { queryKeys } from '../queryKeys.ts'

export const TERMINAL_TASK_STATES = ['completed', 'failed_terminal', 'stale_discarded', 'canceled'] as const

const TASK_POLL_MS = 3000

export const useGuanxiangAdmission = (spaceId: string | null | undefined, enabled = true) =>
  useQuery({
    queryKey: queryKeys.guanxiangAdmission(spaceId ?? ''),
    queryFn: () => quietApiClient.getGuanxiangAdmission({ spaceId: spaceId ?? '' }),
    enabled: enabled && Boolean(spaceId),
    // A reading may have begun or ended a moment ago.
    staleTime: 0,
  })

/** Asks until the reading of the photos has ended, also after a failed answer. */
export const useGuanxiangTaskStatus = (
  spaceId: string | null | undefined,
  sessionId: string | null | undefined,
  enabled = true,
) =>
  useQuery({
    queryKey: queryKeys.guanxiangTaskStatus(spaceId ?? '', sessionId ?? ''),
    queryFn: () =>
      quietApiClient.getGuanxiangTaskStatus({ spaceId: spaceId ?? '', sessionId: sessionId ?? '' }),
    enabled: enabled && Boolean(spaceId && sessionId),
    refetchInterval: ({ state }) => !isOneOf(TERMINAL_TASK_STATES, state.data?.state) && TASK_POLL_MS,
  })

import { type QueryFunctionContext, useQuery } from '@tanstack/react-query'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import { readProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject } from '@/shared/Subject.ts'
import { loadAnew } from '../loadAnew.ts'
import { queryClient } from '../queryClient.ts'
import { queryKeys } from '../queryKeys.ts'
import { currentSessionNumber } from '../sessionStore.ts'
import { clientFor } from './clientFor.ts'
import { patchProfile, refreshOwnRecord } from './profileCache.ts'
import { useSave } from './useSave.ts'

const profileMeQuery = (client = apiClient) => ({
  queryKey: queryKeys.profileMe(),
  queryFn: async (context: QueryFunctionContext) =>
    readProfileOverview(await clientFor(context, client).getProfile()),
})

/** Pages that do without it, or that tell of a failure themselves, pass the quiet client. */
export const useProfileMe = (enabled = true, client = apiClient) =>
  useQuery({ ...profileMeQuery(client), enabled })

/** For logic outside of components; what is known already is answered at once. */
export const loadProfileMe = () => queryClient.ensureQueryData(profileMeQuery(quietApiClient))

/**
 * As the server has it now, for what mustn't take back a change that was made elsewhere. Asked once: a repeated
 * request would be that of an open page, which tells its failure in a toast.
 */
export const reloadProfileMe = () =>
  queryClient.fetchQuery({ ...profileMeQuery(quietApiClient), staleTime: 0, retry: false })

/** Callers that tell of a failure themselves pass the quiet client. */
export const useUpdateProfileIdentity = (client = apiClient) =>
  useSave(client.updateProfileIdentity, (cache, identity) => {
    patchProfile(cache, () => ({ identity }))
    // The own record is called by the new name, too, and so are its reports.
    loadAnew(cache, queryKeys.subjectSelf())
    loadAnew(cache, queryKeys.homeCast())
  })

export const useSetMyGender = (client = apiClient) =>
  useSave(client.setMyGender, (cache, { gender }) => {
    cache.setQueryData<Subject | null>(queryKeys.subjectSelf(), self => self && { ...self, gender })
    patchProfile(cache, ({ self }) => ({ gender, self: self && { ...self, gender } }))
    refreshOwnRecord(cache)
  })

/** The guided first chat is over, for good. */
export async function completeOnboardingGuide() {
  const startedIn = currentSessionNumber()
  const { onboardingGuideCompletedAt } = await quietApiClient.completeOnboardingGuide()
  if (startedIn === currentSessionNumber()) patchProfile(queryClient, () => ({ onboardingGuideCompletedAt }))
}

import { useQuery } from '@tanstack/react-query'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import { type ProfileOverview, readProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject } from '@/shared/Subject.ts'
import { queryClient } from '../queryClient.ts'
import { queryKeys } from '../queryKeys.ts'
import { currentSessionNumber } from '../sessionStore.ts'
import { patchProfile } from './profileCache.ts'
import { useSave } from './useSave.ts'

const profileMeQuery = (client = apiClient) => ({
  queryKey: queryKeys.profileMe(),
  queryFn: async () => readProfileOverview(await client.getProfile()),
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

/** For what shows the user's own record or was made of it, and may be older than the profile. */
export function refreshOwnRecord({ self }: ProfileOverview) {
  void queryClient.invalidateQueries({ queryKey: queryKeys.subjectSelf() })
  void queryClient.invalidateQueries({ queryKey: queryKeys.homeCast() })
  if (self) void queryClient.invalidateQueries({ queryKey: queryKeys.subjectReportsAll(self.id) })
}

/** Callers that tell of a failure themselves pass the quiet client. */
export const useUpdateProfileIdentity = (client = apiClient) =>
  useSave(client.updateProfileIdentity, (cache, identity) => {
    patchProfile(cache, () => ({ identity }))
    // The own record is called by the new name, too, and so are its reports.
    void cache.invalidateQueries({ queryKey: queryKeys.profileMe() })
    void cache.invalidateQueries({ queryKey: queryKeys.subjectSelf() })
    void cache.invalidateQueries({ queryKey: queryKeys.homeCast() })
  })

export const useSetMyGender = (client = apiClient) =>
  useSave(client.setMyGender, (cache, { gender }) => {
    const stored = cache.getQueryData<Subject | null>(queryKeys.subjectSelf())
    if (stored) cache.setQueryData<Subject>(queryKeys.subjectSelf(), { ...stored, gender })
    let selfId = stored?.id
    patchProfile(cache, ({ self }) => {
      selfId ??= self?.id
      return { gender, self: self && { ...self, gender } }
    })
    // Their reports were written for the former gender.
    if (selfId) void cache.invalidateQueries({ queryKey: queryKeys.subjectReportsAll(selfId) })
    void cache.invalidateQueries({ queryKey: queryKeys.homeCast() })
  })

/** The guided first chat is over, for good. */
export async function completeOnboardingGuide() {
  const startedIn = currentSessionNumber()
  const { onboardingGuideCompletedAt } = await quietApiClient.completeOnboardingGuide()
  if (startedIn === currentSessionNumber()) patchProfile(queryClient, () => ({ onboardingGuideCompletedAt }))
}

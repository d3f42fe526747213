import type { QueryClient } from '@tanstack/react-query'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject } from '@/shared/Subject.ts'
import { queryKeys } from '../queryKeys.ts'

/** Changes the cached profile, where there is one. */
export function patchProfile(
  cache: QueryClient,
  patch: (profile: ProfileOverview) => Partial<ProfileOverview>,
) {
  cache.setQueryData<ProfileOverview>(
    queryKeys.profileMe(),
    profile => profile && { ...profile, ...patch(profile) },
  )
}

/** Changes the contacts wherever they are cached: as a list, and within the profile. */
export function changeContacts(cache: QueryClient, change: (contacts: readonly Subject[]) => Subject[]) {
  cache.setQueryData<Subject[]>(queryKeys.subjectsContacts(), contacts => contacts && change(contacts))
  patchProfile(cache, ({ contacts }) => ({ contacts: change(contacts) }))
}

/** Puts a saved person in the place of their former self, or at the end. */
export function withSubject(subjects: readonly Subject[], saved: Subject): Subject[] {
  return subjects.some(({ id }) => id === saved.id)
    ? subjects.map(subject => (subject.id === saved.id ? saved : subject))
    : [...subjects, saved]
}

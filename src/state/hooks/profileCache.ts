import type { QueryClient } from '@tanstack/react-query'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Subject } from '@/shared/Subject.ts'
import { loadAnew } from '../loadAnew.ts'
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
  loadAnew(cache, queryKeys.profileMe())
}

/** Changes the contacts wherever they are cached: as a list, and within the profile. */
export function changeContacts(cache: QueryClient, change: (contacts: readonly Subject[]) => Subject[]) {
  cache.setQueryData<Subject[]>(queryKeys.subjectsContacts(), contacts => contacts && change(contacts))
  loadAnew(cache, queryKeys.subjectsContacts())
  patchProfile(cache, ({ contacts }) => ({ contacts: change(contacts) }))
}

/**
 * Shows a saved person wherever people are shown: the user among themselves, everyone else among the contacts. Whoever
 * has the id of the own record is the user, also where the answer doesn't say so.
 */
export function showSaved(cache: QueryClient, saved: Subject) {
  if (saved.kind === 'self' || saved.id === ownRecord(cache)?.id) {
    const self: Subject = { ...saved, kind: 'self' }
    cache.setQueryData(queryKeys.subjectSelf(), self)
    patchProfile(cache, () => ({ self }))
    refreshOwnRecord(cache)
  } else {
    changeContacts(cache, contacts => withSubject(contacts, saved))
    loadAnew(cache, queryKeys.subjectReportsAll(saved.id))
    // It may be the user's first record.
    if (!saved.kind) refreshOwnRecord(cache)
  }
}

/** For what shows the user's own record or was made of it. */
export function refreshOwnRecord(cache: QueryClient) {
  loadAnew(cache, queryKeys.subjectSelf())
  loadAnew(cache, queryKeys.homeAll())
  const self = ownRecord(cache)
  if (self) loadAnew(cache, queryKeys.subjectReportsAll(self.id))
}

const ownRecord = (cache: QueryClient) =>
  cache.getQueryData<Subject | null>(queryKeys.subjectSelf()) ??
  cache.getQueryData<ProfileOverview>(queryKeys.profileMe())?.self

/** Puts a saved person in the place of their former self; at the end only who is known to be a contact. */
function withSubject(subjects: readonly Subject[], saved: Subject): Subject[] {
  const isNew = saved.kind === 'contact' && subjects.every(({ id }) => id !== saved.id)
  return isNew ? [...subjects, saved] : subjects.map(subject => (subject.id === saved.id ? saved : subject))
}

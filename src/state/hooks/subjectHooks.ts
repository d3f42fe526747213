import { useQuery } from '@tanstack/react-query'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import { settleLostAnswer } from '@/api/settleLostAnswer.ts'
import { entriesOf } from '@/shared/looseFields.ts'
import type { SubjectBody } from '@/shared/Subject.ts'
import { queryKeys } from '../queryKeys.ts'
import { changeContacts, patchProfile, withSubject } from './profileCache.ts'
import { useSave } from './useSave.ts'

export const useSelfSubject = (enabled = true) =>
  useQuery({ queryKey: queryKeys.subjectSelf(), queryFn: () => apiClient.getSelfSubject(), enabled })

export const useContactSubjects = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.subjectsContacts(),
    queryFn: async () => entriesOf(await apiClient.listContactSubjects()),
    enabled,
  })

export const useUpsertSelfSubject = (client = apiClient) =>
  useSave(client.upsertSelfSubject, (cache, self) => {
    cache.setQueryData(queryKeys.subjectSelf(), self)
    patchProfile(cache, () => ({ self }))
    void cache.invalidateQueries({ queryKey: queryKeys.subjectReportsAll(self.id) })
    void cache.invalidateQueries({ queryKey: queryKeys.homeCast() })
  })

export const useCreateContactSubject = (client = apiClient) =>
  useSave(client.createContactSubject, (cache, created) =>
    changeContacts(cache, contacts => withSubject(contacts, created)),
  )

export const useUpdateSubject = (client = apiClient) =>
  useSave(
    ({ id, body }: { id: string; body: SubjectBody }) => client.updateSubject(id, body),
    (cache, saved) => {
      changeContacts(cache, contacts => withSubject(contacts, saved))
      void cache.invalidateQueries({ queryKey: queryKeys.subjectReportsAll(saved.id) })
    },
  )

export const useDeleteSubject = () =>
  useSave(deleteSubject, (cache, _, deletedId) => {
    changeContacts(cache, contacts => contacts.filter(({ id }) => id !== deletedId))
    // Their reports went with them.
    void cache.invalidateQueries({ queryKey: queryKeys.myReportsAll() })
    void cache.invalidateQueries({ queryKey: queryKeys.subjectReportsAll(deletedId) })
  })

const deleteSubject = (deletedId: string) =>
  settleLostAnswer(quietApiClient.deleteSubject(deletedId), async () => {
    const contacts = await quietApiClient.listContactSubjects()
    return contacts.every(({ id }) => id !== deletedId)
  })

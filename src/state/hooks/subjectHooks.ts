import { useQuery } from '@tanstack/react-query'
import { apiClient, quietApiClient } from '@/api/apiClient.ts'
import { settleLostAnswer } from '@/api/failures/settleLostAnswer.ts'
import { sameBirthValue } from '@/shared/birth/BirthValue.ts'
import { entriesOf } from '@/shared/looseFields.ts'
import { readContacts } from '@/shared/readContacts.ts'
import type { Subject, SubjectBody } from '@/shared/Subject.ts'
import { loadAnew } from '../loadAnew.ts'
import { queryKeys } from '../queryKeys.ts'
import { clientFor } from './clientFor.ts'
import { changeContacts, showSaved } from './profileCache.ts'
import { useSave } from './useSave.ts'

export const useSelfSubject = (enabled = true) =>
  useQuery({
    queryKey: queryKeys.subjectSelf(),
    queryFn: context => clientFor(context).getSelfSubject(),
    enabled,
  })

/** Pages that tell of a failure themselves pass the quiet client. */
export const useContactSubjects = (enabled = true, client = apiClient) =>
  useQuery({
    queryKey: queryKeys.subjectsContacts(),
    queryFn: async context => readContacts(await clientFor(context, client).listContactSubjects()),
    enabled,
  })

// The forms that save people tell of a failure themselves.

export const useUpsertSelfSubject = () =>
  useSave(quietApiClient.upsertSelfSubject, (cache, saved) => showSaved(cache, { ...saved, kind: 'self' }))
export const useCreateContactSubject = () =>
  useSave(createContact, (cache, saved) => showSaved(cache, { ...saved, kind: 'contact' }))
/** Also the user's own record, where it is saved by its id. */
export const useUpdateSubject = () =>
  useSave(
    ({ id, body }: { id: string; body: SubjectBody }) => quietApiClient.updateSubject(id, body),
    showSaved,
  )

/**
 * When the answer gets lost, the person may be on record all the same. The browser may even have asked again by
 * itself, and the name is then refused as taken.
 */
async function createContact(body: SubjectBody): Promise<Subject> {
  try {
    return await quietApiClient.createContactSubject(body)
  } catch (failure) {
    const contacts = await quietApiClient.listContactSubjects().catch(() => [])
    const created = entriesOf(contacts).find(
      one => one.label === body.label && one.calendar === body.calendar && sameBirthValue(one, body),
    )
    if (!created) throw failure
    return created
  }
}

export const useDeleteSubject = () =>
  useSave(deleteSubject, (cache, _, deletedId) => {
    changeContacts(cache, contacts => contacts.filter(({ id }) => id !== deletedId))
    // Their reports went with them.
    loadAnew(cache, queryKeys.myReportsAll())
  })

const deleteSubject = (deletedId: string) =>
  settleLostAnswer(quietApiClient.deleteSubject(deletedId), async () => {
    const contacts = await quietApiClient.listContactSubjects()
    return contacts.every(({ id }) => id !== deletedId)
  })

import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import { isRefusal } from '@/api/requestFailures.ts'
import { notifier } from '@/platform/notifier.ts'
import { entriesOf } from '@/shared/looseFields.ts'
import type { Subject, SubjectBody } from '@/shared/Subject.ts'
import {
  useCreateContactSubject,
  useUpdateSubject,
  useUpsertSelfSubject,
} from '@/state/hooks/subjectHooks.ts'
import { queryKeys } from '@/state/queryKeys.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import { createSubjectSaving } from './createSubjectSaving.ts'

/** For a form on a ritual's screen, for as long as it is open. */
export function useSubjectSaving({ snapshot, run, ownContacts }: RitualProps) {
  const { isRunning, run: runAlone } = useOneAtATime()
  const cache = useQueryClient()
  const update = useUpdateSubject(quietApiClient)
  const upsertSelf = useUpsertSelfSubject(quietApiClient)
  const create = useCreateContactSubject(quietApiClient)

  async function createContact(body: SubjectBody): Promise<Subject> {
    const before = cache.getQueryData<Subject[]>(queryKeys.subjectsContacts())
    try {
      return await create.mutateAsync(body)
    } catch (error) {
      if (isRefusal(error) || !before) throw error
      // The server may have put them on record although its answer got lost.
      const contacts = entriesOf(await quietApiClient.listContactSubjects())
      const unheard = contacts.find(
        ({ id, label }) => label === body.label && !before.some(one => one.id === id),
      )
      if (!unheard) throw error
      cache.setQueryData(queryKeys.subjectsContacts(), contacts)
      return unheard
    }
  }

  const [saving] = useState(() =>
    createSubjectSaving({
      update: (id, body) => update.mutateAsync({ id, body }),
      upsertSelf: body => upsertSelf.mutateAsync(body),
      createContact,
      answer: result => run.answer(snapshot, result),
      toast: text => notifier.toast(text),
      ownContacts,
    }),
  )
  return { saving, isSaving: isRunning, saveOnce: runAlone }
}

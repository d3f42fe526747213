/*
 * Joins createSubjectSaving to the server mutations, the ritual's answer and the toasts. A form
 * calls the methods of `saving` inside `saveOnce`, which isSaving reports on; `saving` itself
 * doesn't hold back a second call.
 */
import { useState } from 'react'
import { createOwnChanges } from '@/account/profile/createOwnChanges.ts'
import { notifier } from '@/platform/notifier.ts'
import { reloadProfileMe } from '@/state/hooks/profileHooks.ts'
import {
  useCreateContactSubject,
  useUpdateSubject,
  useUpsertSelfSubject,
} from '@/state/hooks/subjectHooks.ts'
import { useOneAtATime } from '@/ui/useOneAtATime.ts'
import type { RitualProps } from '../../overlay/RitualProps.ts'
import { createSubjectSaving } from './createSubjectSaving.ts'

/** For a form on a ritual's screen, for as long as it is open. */
export function useSubjectSaving({ snapshot, run, ownContacts }: RitualProps) {
  const { isRunning, run: runAlone } = useOneAtATime()
  const update = useUpdateSubject()
  const upsertSelf = useUpsertSelfSubject()
  const create = useCreateContactSubject()
  const [withOwnChanges] = useState(createOwnChanges)

  // Made once per open form: the id of a contact already saved lives in its closure, and a new one
  // at each render would forget it and create that person again.
  const [saving] = useState(() =>
    createSubjectSaving({
      async update(id, body, opened) {
        // Without `opened`, or when the id isn't among the contacts, the body goes out whole.
        const current = opened && (await reloadProfileMe()).contacts.find(one => one.id === id)
        await update.mutateAsync({ id, body: current ? withOwnChanges(current, body, opened) : body })
      },
      upsertSelf: body => upsertSelf.mutateAsync(body),
      createContact: body => create.mutateAsync(body),
      answer: result => run.answer(snapshot, result),
      toast: text => notifier.toast(text),
      ownContacts,
    }),
  )
  return { saving, isSaving: isRunning, saveOnce: runAlone }
}

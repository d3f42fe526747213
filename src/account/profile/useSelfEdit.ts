import { useState } from 'react'
import { quietApiClient } from '@/api/apiClient.ts'
import type { SubjectBody } from '@/shared/Subject.ts'
import { refreshOwnRecord } from '@/state/hooks/profileCache.ts'
import { reloadProfileMe, useSetMyGender, useUpdateProfileIdentity } from '@/state/hooks/profileHooks.ts'
import { useUpsertSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { queryClient } from '@/state/queryClient.ts'
import { currentSessionNumber } from '@/state/sessionStore.ts'
import { diffSelfProfile } from './birthEdits.ts'
import { createOwnChanges } from './createOwnChanges.ts'
import type { BaziReportGuard } from './useBaziReportGuard.tsx'

/** Saves what users have changed about themselves, and nothing else. The guard asks first where a report is at stake. */
export function useSelfEdit(guard: BaziReportGuard, onSaved: () => unknown) {
  const updateIdentity = useUpdateProfileIdentity(quietApiClient)
  const setGender = useSetMyGender(quietApiClient)
  const upsertSelf = useUpsertSelfSubject()
  const [withOwnChanges] = useState(createOwnChanges)

  return {
    isSaving: updateIdentity.isPending || setGender.isPending || upsertSelf.isPending,

    async submit(edited: SubjectBody, opened: SubjectBody) {
      const startedIn = currentSessionNumber()
      const profile = await reloadProfileMe()
      const onRecord = {
        ...profile.self,
        label: profile.identity.displayName,
        gender: profile.gender ?? edited.gender,
      }
      const save = async (body: SubjectBody) => {
        const { displayName, gender, birthBody } = diffSelfProfile(body, profile)
        const steps = [
          displayName !== null && (() => updateIdentity.mutateAsync({ displayName })),
          gender !== null && (() => setGender.mutateAsync(gender)),
          birthBody !== null && (() => upsertSelf.mutateAsync(birthBody)),
          // What the server had already, since only its answer got lost, wasn't sent again.
          gender === null && birthBody === null && (() => refreshOwnRecord(queryClient)),
          onSaved,
        ]
        for (const step of steps) {
          // The rest would go into the record of whoever has signed in meanwhile.
          if (startedIn !== currentSessionNumber()) return
          if (step) await step()
        }
      }
      await guard.submit(withOwnChanges(onRecord, edited, opened), save, profile.self)
    },
  }
}

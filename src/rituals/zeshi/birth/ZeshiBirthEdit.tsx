import { diffSelfProfile } from '@/account/profile/birthEdits.ts'
import { SubjectForm } from '@/account/subjects/SubjectForm.tsx'
import { quietApiClient } from '@/api/apiClient.ts'
import type { SubjectBody } from '@/shared/Subject.ts'
import { useProfileMe, useSetMyGender } from '@/state/hooks/profileHooks.ts'
import { useSelfSubject, useUpsertSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { LoadState } from '@/ui/LoadState.tsx'
import { RitualTitledPanel } from '../../kit/RitualTitledPanel.tsx'
import { useRitualReportGuard } from '../../kit/subjects/useRitualReportGuard.tsx'
import { useRitualStepBack } from '../../kit/useRitualStepBack.ts'

interface ZeshiBirthEditProps {
  /** The birth is on record. */
  onSaved: () => Promise<void>
  onBack: () => void
}

/** The user's own birth, put right in the middle of the ritual. */
export function ZeshiBirthEdit({ onSaved, onBack }: ZeshiBirthEditProps) {
  const profile = useProfileMe()
  const self = useSelfSubject()
  const setGender = useSetMyGender(quietApiClient)
  const upsertSelf = useUpsertSelfSubject()
  const guard = useRitualReportGuard(self.data ?? null)
  useRitualStepBack(onBack)

  async function save(body: SubjectBody) {
    const { gender, birthBody } = diffSelfProfile({
      body,
      currentGender: profile.data?.gender ?? null,
      self: self.data ?? null,
    })
    if (gender !== null) await setGender.mutateAsync(gender)
    if (birthBody !== null) await upsertSelf.mutateAsync(birthBody)
    await onSaved()
  }

  return (
    <>
      <RitualTitledPanel
        title="改 生 辰"
        subtitle="报上生辰与性别，替你避开相冲的日子"
        testId="zeshi.birth-edit"
      >
        <LoadState of={[profile, self]} />
        {profile.data && self.data !== undefined && (
          <SubjectForm
            tone="dark"
            requireLabel={false}
            initial={self.data}
            initialGender={profile.data.gender}
            submitLabel="保 存"
            pending={setGender.isPending || upsertSelf.isPending}
            minorGate
            onSubmit={body => guard.submit(body, save)}
          />
        )}
      </RitualTitledPanel>
      {guard.dialog}
    </>
  )
}

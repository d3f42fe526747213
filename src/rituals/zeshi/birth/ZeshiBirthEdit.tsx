/*
 * Shows the user's own birth form as a screen within the ritual. The profile supplies the gender
 * and the self record the birth; the form waits for both. Submitting goes through the edit hook,
 * which is given the report guard and the callback for a finished save. Leaving without saving
 * runs the separate back callback.
 */
import { useSelfEdit } from '@/account/profile/useSelfEdit.ts'
import { SubjectForm } from '@/account/subjects/SubjectForm.tsx'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { useSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { LoadState } from '@/ui/LoadState.tsx'
import { RitualTitledPanel } from '../../kit/RitualTitledPanel.tsx'
import { useRitualReportGuard } from '../../kit/subjects/useRitualReportGuard.tsx'
import { useRitualStepBack } from '../../kit/useRitualStepBack.ts'

interface ZeshiBirthEditProps {
  /** The birth is on record. */
  onSaved: () => Promise<void>
  /**
   * Leaves the form without saving.
   */
  onBack: () => void
}

/** The user's own birth, put right in the middle of the ritual. */
export function ZeshiBirthEdit({ onSaved, onBack }: ZeshiBirthEditProps) {
  const profile = useProfileMe()
  const self = useSelfSubject()
  // Used in two places: the edit hook gets the guard itself, and its dialog is rendered below.
  // Without that second part the guard would have no place to show its dialog.
  const guard = useRitualReportGuard()
  const edit = useSelfEdit(guard, onSaved)
  // Ties the ritual's step back to this form while it is mounted, so going back leads to the birth
  // check.
  useRitualStepBack(onBack)

  // The self record is compared with undefined on purpose: null is a loaded answer too, for a user
  // without a record, and must still open the form. A plain truth test would leave such a user
  // without one. The panel stays in place while loading.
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
            pending={edit.isSaving}
            minorGate
            onSubmit={edit.submit}
          />
        )}
      </RitualTitledPanel>
      {guard.dialog}
    </>
  )
}

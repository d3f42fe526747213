/*
 * Edits the user's name, gender and birth in one form. The name and gender to start with come from
 * the profile, the birth from the user's own record, so the form waits for both queries.
 * Submitting and the saving state come from `useSelfEdit`, which is given the birth-chart guard
 * and the way to leave the page.
 */
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useLeavePage } from '@/navigation/useLeavePage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { PROFILE_EDIT_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { useSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { SubjectForm } from '../subjects/SubjectForm.tsx'
import { FormIntro } from './FormIntro.tsx'
import { useBaziReportGuard } from './useBaziReportGuard.tsx'
import { useSelfEdit } from './useSelfEdit.ts'

export function ProfileEditPage() {
  const profile = useProfileMe()
  const self = useSelfSubject()
  const guard = useBaziReportGuard()
  // Since the guard may put an edit on hold, the page has to draw `guard.dialog` as well; without
  // it the question would never show.
  const edit = useSelfEdit(guard, useLeavePage())

  // Null in `self.data` is a valid answer, a user without a stored birth, and still brings up the
  // form.
  return (
    <PageShell
      header={<SecondaryPageHeader title="个人信息" onBack={backOrHome} />}
      bodyClassName="px-20 pt-16 pb-32"
      overlay={guard.dialog}
    >
      <FormIntro>起个称呼，报上生辰与性别。排盘要用，老师替你存着，不会示人。</FormIntro>
      <LoadState of={[profile, self]} />
      {profile.data && self.data !== undefined && (
        <SubjectForm
          initial={self.data}
          initialLabel={profile.data.identity.displayName}
          initialGender={profile.data.gender}
          requireLabel
          requireRelation={false}
          namePlaceholder="如：林见山 / 沈知微"
          submitLabel="保 存"
          pending={edit.isSaving}
          minorGate
          staysOverLogin
          onSubmit={edit.submit}
        />
      )}
    </PageShell>
  )
}

export default wrapPage(withLoginRequired(ProfileEditPage, PROFILE_EDIT_PAGE_PATH))

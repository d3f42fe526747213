import { quietApiClient } from '@/api/apiClient.ts'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useLeavePage } from '@/navigation/useLeavePage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { PROFILE_EDIT_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { SubjectBody } from '@/shared/Subject.ts'
import { useProfileMe, useSetMyGender, useUpdateProfileIdentity } from '@/state/hooks/profileHooks.ts'
import { useSelfSubject, useUpsertSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { SubjectForm } from '../subjects/SubjectForm.tsx'
import { diffSelfProfile } from './birthEdits.ts'
import { FormIntro } from './FormIntro.tsx'
import { useBaziReportGuard } from './useBaziReportGuard.tsx'

export function ProfileEditPage() {
  const profile = useProfileMe()
  const self = useSelfSubject()
  const updateIdentity = useUpdateProfileIdentity(quietApiClient)
  const setGender = useSetMyGender(quietApiClient)
  const upsertSelf = useUpsertSelfSubject()
  const leavePage = useLeavePage()
  const guard = useBaziReportGuard(self.data ?? null)

  async function save(body: SubjectBody) {
    const changed = diffSelfProfile({
      body,
      currentDisplayName: profile.data?.identity.displayName ?? '',
      currentGender: profile.data?.gender ?? null,
      self: self.data ?? null,
    })
    if (changed.displayName !== null) await updateIdentity.mutateAsync({ displayName: changed.displayName })
    if (changed.gender !== null) await setGender.mutateAsync(changed.gender)
    if (changed.birthBody !== null) await upsertSelf.mutateAsync(changed.birthBody)
    leavePage()
  }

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
          pending={updateIdentity.isPending || setGender.isPending || upsertSelf.isPending}
          minorGate
          staysOverLogin
          onSubmit={body => guard.submit(body, save)}
        />
      )}
    </PageShell>
  )
}

export default wrapPage(withLoginRequired(ProfileEditPage, PROFILE_EDIT_PAGE_PATH))

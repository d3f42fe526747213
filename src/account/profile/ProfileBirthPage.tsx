/*
 * Edits the user's own birth apart from their name. Both the stored birth and the profile must
 * have loaded before the form appears. On saving, the current record is fetched again, the user's
 * changes are laid over it, and the page is left once the request has succeeded.
 */
import { useState } from 'react'
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useLeavePage } from '@/navigation/useLeavePage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { PROFILE_BIRTH_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { SubjectBody } from '@/shared/Subject.ts'
import { reloadProfileMe, useProfileMe } from '@/state/hooks/profileHooks.ts'
import { useSelfSubject, useUpsertSelfSubject } from '@/state/hooks/subjectHooks.ts'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { BirthForm } from './BirthForm.tsx'
import { createOwnChanges } from './createOwnChanges.ts'
import { FormIntro } from './FormIntro.tsx'

export function ProfileBirthPage() {
  const self = useSelfSubject()
  const profile = useProfileMe()
  const upsertSelf = useUpsertSelfSubject()
  const leavePage = useLeavePage()
  const [withOwnChanges] = useState(createOwnChanges)

  async function save(edited: SubjectBody, opened: SubjectBody) {
    const { self: current, gender } = await reloadProfileMe()
    // A null gender would count as a stored value in the merge, which looks only for undefined,
    // and could displace the form's answer; hence the fallback. Where no own record exists,
    // spreading null adds nothing and the birth comes from the form.
    const onRecord = { ...current, label: '', gender: gender ?? edited.gender }
    await upsertSelf.mutateAsync(withOwnChanges(onRecord, edited, opened))
    leavePage()
  }

  // `self.data` is null for a user without a stored birth, who gets the form too; only undefined
  // means not loaded.
  return (
    <PageShell
      header={<SecondaryPageHeader title="生辰" onBack={backOrHome} />}
      bodyClassName="px-20 pt-16 pb-32"
    >
      <FormIntro>阳历农历都成，精确到分最好——排盘要用。老师替你存着，不会示人。</FormIntro>
      <LoadState of={[self, profile]} />
      {self.data !== undefined && profile.data && (
        <BirthForm self={self.data} gender={profile.data.gender} onSubmit={save} />
      )}
    </PageShell>
  )
}

export default wrapPage(withLoginRequired(ProfileBirthPage, PROFILE_BIRTH_PAGE_PATH))

/*
 * Changes the user's display name. The page loads the profile and mounts the form only once the
 * name is there, because the form takes it as its starting value. Confirming on the keyboard and
 * tapping the button run the same `save`, which leaves the page on success.
 */
import { backOrHome } from '@/navigation/backOrHome.ts'
import { useLeavePage } from '@/navigation/useLeavePage.ts'
import { withLoginRequired } from '@/navigation/withLoginRequired.tsx'
import { wrapPage } from '@/navigation/wrapPage.ts'
import { truncateCodePoints } from '@/shared/graphemes.ts'
import { PROFILE_NAME_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useProfileMe, useUpdateProfileIdentity } from '@/state/hooks/profileHooks.ts'
import { Button } from '@/ui/Button.tsx'
import { TextField } from '@/ui/fields/TextField.tsx'
import { PageShell } from '@/ui/frame/PageShell.tsx'
import { SecondaryPageHeader } from '@/ui/frame/SecondaryPageHeader.tsx'
import { LoadState } from '@/ui/LoadState.tsx'
import { useEntriesOverLogin } from '../subjects/useEntriesOverLogin.ts'

/**
 * Applied on every input, so a longer text is cut while it is typed or pasted instead of being
 * refused on saving. The hint below the field states the same number in its own text and has to
 * change with it.
 */
const PROFILE_NAME_MAX_LENGTH = 32

export function ProfileNamePage() {
  const profile = useProfileMe()
  return (
    <PageShell
      header={<SecondaryPageHeader title="更改名字" onBack={backOrHome} />}
      bodyClassName="px-20 pt-24 pb-32"
    >
      <LoadState of={[profile]} />
      {profile.data && <NameForm initialName={profile.data.identity.displayName} />}
    </PageShell>
  )
}

/**
 * A component of its own so that its hooks first run with a loaded name.
 */
function NameForm({ initialName }: { initialName: string }) {
  const { form: name, setForm: setName } = useEntriesOverLogin(() => initialName, true)
  const updateIdentity = useUpdateProfileIdentity()
  const leavePage = useLeavePage()

  const save = () => {
    // The disabled button doesn't cover the keyboard's confirm key, so a second request is stopped
    // here.
    if (!updateIdentity.isPending) {
      // Spaces at the ends are removed only from what is sent, not from the field, where they
      // would vanish while the user is still typing between two words. After a failure the page
      // stays open with the text as entered.
      updateIdentity.mutate({ displayName: name.trim() }, { onSuccess: leavePage })
    }
  }

  return (
    <>
      <div className="relative">
        <TextField
          value={name}
          onInput={text => setName(truncateCodePoints(text, PROFILE_NAME_MAX_LENGTH))}
          onConfirm={save}
          confirmType="done"
          placeholder="给自己起个称呼"
          autoFocus
          className="pr-44"
          testId="profile-name.input"
        />
        {name && (
          <button
            type="button"
            aria-label="清空"
            className="absolute top-1/2 right-2 flex size-44 -translate-y-1/2 items-center justify-center"
            onClick={() => setName('')}
          >
            <span className="flex size-20 items-center justify-center rounded-full bg-paper-3 text-14 text-ink-faint leading-none">
              ×
            </span>
          </button>
        )}
      </div>
      <p className="mt-10 mb-28 px-4 font-ui text-12 text-ink-soft">好名字，让老师记得你 · 最多 32 字</p>
      <Button
        variant="primary"
        className="w-full"
        disabled={updateIdentity.isPending}
        onClick={save}
        data-testid="profile-name.submit"
      >
        {updateIdentity.isPending ? '保存中…' : '保 存'}
      </Button>
    </>
  )
}

export default wrapPage(withLoginRequired(ProfileNamePage, PROFILE_NAME_PAGE_PATH))

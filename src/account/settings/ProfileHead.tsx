/*
 * Shows the user's picture as a button for choosing a new one, with a membership badge below it.
 * The profile comes from the parent, while the membership is fetched here. A chosen picture passes
 * through `useAvatarChooser`, which is given the upload and the identity update and hands back the
 * preview and the saving state.
 */
import { usePageShow } from '@/pagestack/usePageShow.ts'
import { avatarUploader } from '@/platform/upload/avatarUploader.ts'
import { resolveIdentityAvatarUrl } from '@/shared/chat/identityAvatarUrl.ts'
import { memberTierOf } from '@/shared/memberTier.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import { useMySubscription } from '@/state/hooks/membershipHooks.ts'
import { useUpdateProfileIdentity } from '@/state/hooks/profileHooks.ts'
import { Avatar } from '@/ui/Avatar.tsx'
import { MemberTierBadge } from '@/ui/MemberTierBadge.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { ChooseAvatarButton } from '../onboarding/ChooseAvatarButton.tsx'
import { useAvatarChooser } from '../onboarding/useAvatarChooser.ts'

/** The user's picture, and what kind of member they are. */
export function ProfileHead({ profile }: { profile: ProfileOverview }) {
  const subscription = useMySubscription()
  const tier = memberTierOf(subscription.data)
  // The membership may have changed on another page, such as after a purchase, so it is fetched
  // again whenever this page is shown.
  usePageShow(() => void subscription.refetch())
  const { mutateAsync: updateIdentity } = useUpdateProfileIdentity()
  // The chooser gets both steps from here: the platform's uploader and the mutation that stores
  // the result in the profile.
  const { state, onChooseAvatar } = useAvatarChooser({ upload: avatarUploader.upload, updateIdentity })
  const storedUrl = resolveIdentityAvatarUrl(profile.identity)

  // The preview goes before the stored picture, so a new choice is visible before the profile has
  // caught up. An empty preview path falls back to the stored one, which is why this is `||`. No
  // other picture can be chosen during a save.
  return (
    <div className="flex flex-col items-center gap-12 pt-24 pb-20">
      <ChooseAvatarButton onChooseAvatar={onChooseAvatar} disabled={state.saving}>
        <Avatar url={state.previewPath || storedUrl} gender={profile.gender} size={64} />
      </ChooseAvatarButton>
      {tier && (
        <div className="flex pr-6" {...testIdProps('settings.member-tier')}>
          <MemberTierBadge tier={tier} />
        </div>
      )}
    </div>
  )
}

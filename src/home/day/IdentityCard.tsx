/*
 * Shows the user's avatar, name and member tier as one button that leads to the settings. Profile
 * and subscription come from two separate queries, so either may arrive first, and each part fills
 * in by itself. The card can be tapped from the start, with a placeholder for the avatar.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { resolveIdentityAvatarUrl } from '@/shared/chat/identityAvatarUrl.ts'
import { memberTierOf } from '@/shared/memberTier.ts'
import { SETTINGS_PAGE_PATH } from '@/shared/pagePaths.ts'
import { useMySubscription } from '@/state/hooks/membershipHooks.ts'
import { useProfileMe } from '@/state/hooks/profileHooks.ts'
import { Avatar, AvatarPlaceholder } from '@/ui/Avatar.tsx'
import { classNames } from '@/ui/classNames.ts'
import { MemberTierBadge } from '@/ui/MemberTierBadge.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'

/**
 * The longest name in large type: three characters keep text-20, four get text-14. Code points are
 * counted, so a rare character made of two UTF-16 units counts as one.
 */
const LONG_NAME_LENGTH = 3

export function IdentityCard() {
  const { data: profile } = useProfileMe()
  const { data: subscription } = useMySubscription()
  // Until the answer is there, nobody knows who pays.
  const tier = subscription && memberTierOf(subscription)
  // Empty until the profile is there; the minimum height of the name's line keeps its place
  // meanwhile.
  const name = profile?.identity.displayName ?? ''
  return (
    <button
      type="button"
      className="flex w-60 shrink-0 flex-col items-center"
      onClick={() => routeNavigator.push(SETTINGS_PAGE_PATH)}
      aria-label="设置"
      {...testIdProps('home.identity')}
    >
      {profile ? (
        <Avatar url={resolveIdentityAvatarUrl(profile.identity)} gender={profile.gender} size={48} />
      ) : (
        <span className="relative size-[48px] overflow-hidden rounded-full border border-hair">
          <AvatarPlaceholder size={48} />
        </span>
      )}
      <span
        className={classNames(
          'mt-6 min-h-28 max-w-84 truncate font-keben text-ink leading-[calc(28*var(--spacing))]',
          Array.from(name).length > LONG_NAME_LENGTH ? 'text-14' : 'text-20',
        )}
      >
        {name}
      </span>
      {tier && (
        <span className="mt-4 flex pr-6">
          <MemberTierBadge tier={tier} />
        </span>
      )}
    </button>
  )
}

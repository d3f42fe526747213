import { useShareMessage } from '@/pagestack/shareMessage.ts'
import { defaultShareCoverUrl } from '@/platform/assetUrl.ts'
import { DEFAULT_SHARE_TITLE, inviteLoginPath } from '@/shared/shareTexts.ts'
import { useInviteCode } from '@/state/inviteStore.ts'

/** Whoever opens the shared page comes to the login, invited by this user. */
export function useInviteShareMessage({ title = DEFAULT_SHARE_TITLE }: { title?: string } = {}) {
  const inviteCode = useInviteCode()
  useShareMessage(() => ({ title, path: inviteLoginPath(inviteCode), imageUrl: defaultShareCoverUrl }))
}

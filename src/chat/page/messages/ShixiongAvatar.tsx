import { Avatar } from '@/ui/Avatar.tsx'
import { shixiongAvatarUrl } from '@/ui/tokens/defaultAvatars.ts'
import { CHAT_AVATAR_SIZE } from './bubbleMetrics.ts'

/** The master's ink portrait. */
export const ShixiongAvatar = ({ size = CHAT_AVATAR_SIZE }: { size?: number }) => (
  <Avatar url={shixiongAvatarUrl} size={size} />
)

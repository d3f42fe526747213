/*
 * Draws the master's portrait as a tap target, with a sound badge while the message is read aloud
 * and an "io" button when a debug handler is given. The button lies inside the tap box, so both
 * hear a click on it unless the button stops it. The bare portrait is exported too, for places
 * that have no message.
 */
import { type MouseEvent, memo } from 'react'
import { Avatar } from '@/ui/Avatar.tsx'
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { TapBox } from '@/ui/TapBox.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { shixiongAvatarUrl } from '@/ui/tokens/defaultAvatars.ts'
import { avatarFrameClass } from './avatarFrameClass.ts'
import { CHAT_AVATAR_SIZE } from './bubbleMetrics.ts'

interface MasterAvatarProps {
  messageId: string
  /**
   * Handed to `onOpenLlmIoDebug`. The "io" button depends on the handler alone, so it shows even
   * without a run.
   */
  runId?: string
  speaking?: boolean
  onClick?: () => void
  onOpenLlmIoDebug?: (runId: string) => void
}

/**
 * What both badges share; each adds its own corner and size.
 */
const BADGE = 'absolute flex items-center justify-center rounded-full border border-hair bg-paper-card'

/** The master's portrait beside a message, with the marks of that message. */
export const MasterAvatar = memo(
  ({ messageId, runId, speaking, onClick, onOpenLlmIoDebug }: MasterAvatarProps) => {
    function handleDebugClick(event: MouseEvent) {
      // Without this a click on the badge would also run the `onClick` of the portrait.
      event.stopPropagation()
      // With no run to open, the click ends here without effect.
      if (runId) onOpenLlmIoDebug?.(runId)
    }
    return (
      <TapBox
        aria-label="岑老师"
        className={avatarFrameClass(onClick)}
        onClick={onClick}
        {...testIdProps(`chat.message-avatar.${messageId}`)}
      >
        <ShixiongAvatar />
        {speaking && (
          <span
            className={`${BADGE} right-0 bottom-0 size-[18px]`}
            {...testIdProps(`chat.speaking-badge.${messageId}`)}
          >
            <Icon name="sound-on" size={11} color={chromeTones.accent} className="animate-ink-pulse" />
          </span>
        )}
        {onOpenLlmIoDebug && (
          <button
            type="button"
            className={`${BADGE} top-0 left-0 size-[18px] font-mono text-9 text-ink-soft`}
            onClick={handleDebugClick}
            {...testIdProps(`chat.llm-io-badge.${messageId}`)}
          >
            io
          </button>
        )}
      </TapBox>
    )
  },
)

/** The master's ink portrait. */
export const ShixiongAvatar = ({ size = CHAT_AVATAR_SIZE }: { size?: number }) => (
  <Avatar url={shixiongAvatarUrl} size={size} />
)

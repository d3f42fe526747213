/*
 * Floats a button with the number of unread messages above the conversation, and draws nothing at
 * zero. A tap calls the history controller's `stickToBottom`; the count itself is only read here,
 * not reset.
 */
import { chromeTones } from '@/ui/frame/chromeTones.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'

/** Answers that came while the user was reading older ones; a tap leads to them. */
export function NewRepliesPill({ controller }: { controller: ChatController }) {
  const count = controller.useChatPage(page => page.unreadCount)
  // The hook above must stay ahead of this return, since React needs the same hooks on each
  // render.
  if (count === 0) return null
  return (
    <button
      type="button"
      className="tap-area absolute right-[max(0.75rem,50%-21.75rem)] bottom-14 flex h-36 animate-rise-in cursor-pointer items-center gap-4 rounded-full border border-hair bg-paper-card pr-14 pl-10 font-chat text-13 text-cinnabar shadow-card active:bg-paper-3"
      onClick={controller.history.stickToBottom}
      {...testIdProps('chat.new-unread-pill')}
    >
      <Icon name="chevron-down" size={16} color={chromeTones.accent} />
      {count} 条新消息
    </button>
  )
}

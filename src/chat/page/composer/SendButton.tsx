/*
 * Draws the composer's round send button. It takes the id of the conversation on view from the
 * page's state, asks the chat store whether that conversation's composer holds content, and passes
 * a tap on to `onSend` only if it does and the user isn't banned.
 */
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { classNames } from '@/ui/classNames.ts'
import { Icon } from '@/ui/Icon.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { hasComposerContent, shownConversationId } from '../controller/sending/composerViews.ts'

interface SendButtonProps {
  controller: ChatController
  isBanned: boolean
  onSend: () => void
}

export function SendButton({ controller, isBanned, onSend }: SendButtonProps) {
  const conversationId = controller.useChatPage(shownConversationId)
  // The selector closes over the id read just above, so after a switch of conversation it answers
  // for the new one.
  const hasContent = useChatStore(chat => hasComposerContent(chat, conversationId))
  // A disabled button also loses its `onClick`: `pointer-events-none` stops only the pointer, and
  // `aria-disabled` leaves the button open to focus and the keyboard.
  const isEnabled = hasContent && !isBanned
  return (
    <button
      type="button"
      aria-label="发送"
      aria-disabled={!isEnabled}
      className={classNames(
        'tap-area relative flex size-[40px] shrink-0 items-center justify-center rounded-full bg-ochre-d transition-[opacity,scale] duration-150',
        isEnabled ? 'cursor-pointer active:scale-92' : 'pointer-events-none opacity-30',
      )}
      onClick={isEnabled ? onSend : undefined}
      {...testIdProps('chat.send-button')}
    >
      <Icon name="arrow-up" size={20} strokeWidth={2.2} color="btn-ink-on" />
    </button>
  )
}

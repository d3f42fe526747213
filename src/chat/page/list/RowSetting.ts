/*
 * Joins the chat controller and the result of `useChatDebug` with three props picked from
 * `ChatMessageProps`, whose types follow that interface.
 */
import type { ChatController } from '../controller/createChatController.ts'
import type { useChatDebug } from '../layout/useChatDebug.ts'
import type { ChatMessageProps } from '../messages/ChatMessageProps.ts'

/** The same for all rows. */
export interface RowSetting extends Pick<ChatMessageProps, 'selfAvatarUrl' | 'selfGender' | 'onOpenImage'> {
  controller: ChatController
  ChatDebug: ReturnType<typeof useChatDebug>
}

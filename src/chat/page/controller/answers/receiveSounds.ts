import { normalizeVisibleText } from '@/chat/engine/messages/visibleText.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'

/** A small sound for every answer that arrives while the page is open, once it can be read. */
export function soundNewAnswers({ chat, chatSounds }: ChatControllerContext) {
  const { chat: conversation, receiveSoundHandledIds, markReceiveSoundHandled } = chat.getState()
  for (const { id, role, text, fromHistory } of conversation.messages) {
    if (role !== 'avatar' || fromHistory || id === conversation.streamingId) continue
    if (receiveSoundHandledIds.has(id) || normalizeVisibleText(text) === '') continue
    markReceiveSoundHandled(id)
    chatSounds.play('message-receive')
  }
}

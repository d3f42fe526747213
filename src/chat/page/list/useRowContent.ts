import { useShallow } from 'zustand/react/shallow'
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { runningToolName } from '../controller/answers/messageViews.ts'
import type { ChatController } from '../controller/createChatController.ts'
import { typingActivityText } from '../messages/toolActivity.ts'
import type { MessageRowModel } from './messageRows.ts'

/** What the chat store keeps beside the message itself. */
export function useRowContent(row: MessageRowModel, { useChatPage }: ChatController) {
  const { toolName, ...content } = useChatStore(useShallow(state => rowContent(state, row)))
  const typingActivity = useChatPage(page => toolName && typingActivityText(page.avatarTitle, toolName))
  return { ...content, typingActivity, keepTypingIndicator: toolName !== undefined }
}

function rowContent(state: ChatStoreState, { message: { id }, isTyping, isLastAnswer }: MessageRowModel) {
  const isWritten = !isTyping && !state.tailDrainingIds.includes(id)
  const isAtWork = isTyping || (isLastAnswer && isRunActive(state.chat))
  return {
    queued: state.queuedUserIds.includes(id),
    images: state.messageImages[id],
    quote: state.messageQuotes[id],
    showAskArrow: isLastAnswer && state.pendingAskInput?.ritualMinggua === true,
    suppressTyping: state.activeRitual !== null,
    toolName: isAtWork ? runningToolName(state) : undefined,
    // What belongs below a message waits for its last word.
    citations: isWritten ? state.citations.find(({ messageId }) => messageId === id) : undefined,
    suggestions: isWritten ? state.suggestions.find(({ messageId }) => messageId === id) : undefined,
  }
}

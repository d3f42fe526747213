import type { Clock } from '@/shared/clock.ts'
import { createPatch } from '@/state/createStore.ts'
import { appendUnique } from '../appendUnique.ts'
import { hasVisibleText } from '../messages/visibleText.ts'
import type { ChatAction } from '../state/ChatAction.ts'
import type { ChatState } from '../state/ChatState.ts'
import { chatReducer } from '../state/chatReducer.ts'
import type { ChatStoreState } from './ChatStoreState.ts'

/** What every part of the chat store works with. */
export interface ChatStoreContext {
  clock: Clock
  get(): ChatStoreState
  /** One update; nobody is told when every field keeps its value. */
  patch(changes: Partial<ChatStoreState>): void
  dispatch(action: ChatAction): void
}

export function createChatStoreContext(
  clock: Clock,
  get: () => ChatStoreState,
  set: (changes: Partial<ChatStoreState>) => void,
): ChatStoreContext {
  const patch = createPatch(get, set)
  return {
    clock,
    get,
    patch,
    dispatch(action) {
      const { chat, tailDrainingIds } = get()
      const next = chatReducer(chat, action)
      patch({ chat: next, tailDrainingIds: endedWithText(chat, next).reduce(appendUnique, tailDrainingIds) })
    },
  }
}

/** Messages that stopped streaming with words the typewriter still has to show. */
function endedWithText(before: ChatState, after: ChatState): string[] {
  if (before.typingMessageIds === after.typingMessageIds) return []
  const ended = before.typingMessageIds.filter(id => !after.typingMessageIds.includes(id))
  return ended.filter(id => {
    const message = after.messages.find(candidate => candidate.id === id)
    return message !== undefined && hasVisibleText(message.text)
  })
}

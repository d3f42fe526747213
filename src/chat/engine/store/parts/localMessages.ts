import { appendUnique, keepWhere, removeValue } from '../../appendUnique.ts'
import type { ChatMessageRecord } from '../../messages/ChatMessageRecord.ts'
import { cannedTypingMs } from '../../messages/readingPace.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreState } from '../ChatStoreState.ts'

type Messages = readonly ChatMessageRecord[]

const isListed = (messages: Messages, id: string) => messages.some(message => message.id === id)

/** A message that is in the list already stays as it is. */
export function withMessageAppended(
  { chat }: ChatStoreState,
  message: ChatMessageRecord,
): Partial<ChatStoreState> {
  if (isListed(chat.messages, message.id)) return {}
  return { chat: { ...chat, messages: [...chat.messages, message] } }
}

/** Messages that the app itself puts into the conversation. */
export function createLocalMessages({ clock, get, patch }: ChatStoreContext) {
  const cannedTypingTimers = new Map<string, () => void>()

  function setMessages(messages: Messages) {
    const { chat } = get()
    if (messages !== chat.messages) patch({ chat: { ...chat, messages } })
  }

  /** False for a message that isn't typed by the app. */
  function endCannedTyping(messageId: string): boolean {
    const cancel = cannedTypingTimers.get(messageId)
    if (!cancel) return false
    cancel()
    cannedTypingTimers.delete(messageId)
    patch({ cannedTypingIds: removeValue(get().cannedTypingIds, messageId) })
    return true
  }

  return {
    endCannedTyping,
    stopTyping() {
      for (const cancel of cannedTypingTimers.values()) cancel()
      cannedTypingTimers.clear()
    },

    operations: {
      appendLocalMessage(message: ChatMessageRecord) {
        patch(withMessageAppended(get(), message))
      },
      /** It wasn't to be said after all. */
      removeLocalMessage(messageId: string) {
        setMessages(keepWhere(get().chat.messages, ({ id }) => id !== messageId))
      },
      /** Written by the typewriter like an answer of the master. */
      appendTypewriterMessage(message: ChatMessageRecord) {
        const { chat, cannedTypingIds } = get()
        if (isListed(chat.messages, message.id)) return
        cannedTypingTimers.set(
          message.id,
          clock.after(cannedTypingMs(message.text.length), () => endCannedTyping(message.id)),
        )
        patch({
          ...withMessageAppended(get(), message),
          cannedTypingIds: appendUnique(cannedTypingIds, message.id),
        })
      },
    },
  }
}

/*
 * Edits the message list of the chat store: appending, inserting, moving, removing, and putting
 * ritual narrations back. Each operation reads the current state with get() and writes a new
 * array. Messages are told apart by id, and adding one that is already listed changes nothing. A
 * typewriter message also has a timer here and an entry in cannedTypingIds; endCannedTyping clears
 * both, whether the timer fires or a caller ends the typing early.
 */
import { appendUnique, keepWhere, removeValue } from '../../appendUnique.ts'
import type { ChatMessageRecord } from '../../messages/ChatMessageRecord.ts'
import { cannedTypingMs } from '../../messages/readingPace.ts'
import { isRunActive } from '../../state/ChatState.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ChatStoreState } from '../ChatStoreState.ts'

type Messages = readonly ChatMessageRecord[]

interface LiuyaoNarrationReplay {
  beforeMessageId: string
  narrations: readonly { id: string; text: string }[]
}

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
  // Cancel functions of the timers by message id; endCannedTyping takes a missing entry to mean
  // that nothing is being typed.
  const cannedTypingTimers = new Map<string, () => void>()

  function setMessages(messages: Messages) {
    const { chat } = get()
    // The same array means no change, so the store isn't patched; replayLiuyaoNarrations relies on
    // this when it adds nothing.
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
        // Must come before the timer is set: a second timer under the same id would replace the
        // first one's cancel function, and the first could no longer be stopped.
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
      /** At the end when the other message isn't there. */
      insertMessageAfter(afterId: string, message: ChatMessageRecord) {
        const { messages } = get().chat
        if (isListed(messages, message.id)) return
        const index = messages.findIndex(({ id }) => id === afterId)
        // With [a, b] and afterId a, the index is 0 and the message goes in at 1: [a, new, b].
        setMessages(index < 0 ? [...messages, message] : messages.toSpliced(index + 1, 0, message))
      },
      moveMessageToEnd(messageId: string) {
        const { messages } = get().chat
        const message = messages.find(({ id }) => id === messageId)
        if (!message || message === messages.at(-1)) return
        setMessages([...messages.filter(other => other !== message), message])
      },
      /** What the master said during a ritual isn't stored: it is put back before the ritual's result. */
      replayLiuyaoNarrations(items: readonly LiuyaoNarrationReplay[]) {
        const { chat } = get()
        if (isRunActive(chat)) return
        let messages = chat.messages
        for (const { beforeMessageId, narrations } of items) {
          // Looked up anew for each item, since narrations added for earlier items shift the
          // positions.
          const index = messages.findIndex(({ id }) => id === beforeMessageId)
          const createdAt = messages[index]?.createdAt
          // An unknown id gives index -1 and so no createdAt: the item is skipped.
          if (createdAt === undefined) continue
          const added = narrations
            .filter(({ id }) => !isListed(messages, id))
            .map(({ id, text }) => ({ id, role: 'avatar' as const, text, createdAt }))
          // [q, result] with narrations n1 and n2 becomes [q, n1, n2, result]; a second replay
          // finds both listed and adds nothing.
          if (added.length > 0) messages = messages.toSpliced(index, 0, ...added)
        }
        setMessages(messages)
      },
    },
  }
}

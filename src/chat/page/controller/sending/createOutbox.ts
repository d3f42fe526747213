import type { ChatStore } from '@/chat/engine/store/createChatStore.ts'
import { createUnsentMessages, type UnsentMessagesNeeds } from './createUnsentMessages.ts'

interface Sending {
  conversationId: string
  isUpload: boolean
  sent: Promise<unknown>
}

type Id = string | null | undefined

interface OutboxNeeds extends UnsentMessagesNeeds {
  chat: {
    getState(): ChatStore
    subscribe<T>(selector: (state: ChatStore) => T, listener: (selected: T) => void): unknown
  }
  registerLogoutCleanup(task: (humanId: string | null) => void): unknown
}

/** What the user has written and the server may not have. It outlives the page, and words outlive the login. */
export function createOutbox({ chat, registerLogoutCleanup, ...needs }: OutboxNeeds) {
  const sendings = new Set<Sending>()
  const sendingsTo = (conversationId: string) =>
    [...sendings].filter(sending => sending.conversationId === conversationId)

  const unsent = createUnsentMessages(needs)
  chat.subscribe(({ composing }) => composing, unsent.composerChanged)

  /** What was never sent, by who wrote it and where; a new conversation has no id. */
  const texts = new Map<string, string>()
  const textKey = (humanId: Id, conversationId: Id) => `${humanId} ${conversationId ?? ''}`

  function keepComposing(humanId: Id) {
    const { contentConversationId, composing, setComposing } = chat.getState()
    if (!unsent.leaveComposer() && composing.trim() !== '') {
      const key = textKey(humanId, contentConversationId)
      const waiting = texts.get(key)
      texts.set(key, waiting ? `${waiting}\n${composing}` : composing)
    }
    setComposing('')
  }

  registerLogoutCleanup(keepComposing)

  return {
    /** What has been sent, until the server has it. */
    unsent,

    /** `isUpload`: pictures or speech that are still to become a message. */
    add(conversationId: string, sent: Promise<unknown>, { isUpload = false } = {}) {
      const sending = { conversationId, isUpload, sent }
      sendings.add(sending)
      const remove = () => void sendings.delete(sending)
      sent.then(remove, remove)
    },
    /** Messages arrive in their order, but none waits for an upload. */
    latestMessage: (conversationId: string) =>
      sendingsTo(conversationId).findLast(({ isUpload }) => !isUpload)?.sent,
    all: (conversationId: string) => sendingsTo(conversationId).map(({ sent }) => sent),

    /** The composer is needed for another conversation: its words wait for their author to open theirs again. */
    keepComposing,
    /** Back into the composer, if that is free. */
    returnText(humanId: Id, conversationId: Id) {
      const { composing, setComposing } = chat.getState()
      const key = textKey(humanId, conversationId)
      const text = texts.get(key)
      if (!text || composing !== '') return
      texts.delete(key)
      setComposing(text)
    },
  }
}

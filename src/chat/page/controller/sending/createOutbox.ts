import type { ChatStore } from '@/chat/engine/store/createChatStore.ts'

interface Sending {
  conversationId: string
  isUpload: boolean
  sent: Promise<unknown>
}

type Id = string | null | undefined

interface OutboxNeeds {
  chat: { getState(): ChatStore }
  registerLogoutCleanup(task: (humanId: string | null) => void): unknown
}

/** What the user has written and the server may not have. It outlives the page, and words outlive the login. */
export function createOutbox({ chat, registerLogoutCleanup }: OutboxNeeds) {
  const sendings = new Set<Sending>()
  const sendingsTo = (conversationId: string) =>
    [...sendings].filter(sending => sending.conversationId === conversationId)

  /** By who wrote them and where; a new conversation has no id. */
  const texts = new Map<string, string>()
  const textKey = (humanId: Id, conversationId: Id) => `${humanId} ${conversationId ?? ''}`

  function keepText(humanId: Id, conversationId: Id, text: string) {
    if (text.trim() === '') return
    const key = textKey(humanId, conversationId)
    const waiting = texts.get(key)
    texts.set(key, waiting ? `${waiting}\n${text}` : text)
  }

  function keepComposing(humanId: Id) {
    const { contentConversationId, composing, setComposing } = chat.getState()
    keepText(humanId, contentConversationId, composing)
    setComposing('')
  }

  registerLogoutCleanup(humanId => {
    const retry = chat.getState().pendingSendRetry
    if (retry) keepText(humanId, retry.conversationId, retry.text)
    keepComposing(humanId)
  })

  return {
    /** Texts that may have arrived although no answer came, by conversation: with the messages already there. */
    doubtfulTexts: new Map<string, ReadonlySet<string>>(),

    /** `isUpload`: pictures that are still to become a message. */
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

    /** Words wait for the one who wrote them to open their conversation again. */
    keepText,
    /** The composer is needed for another conversation. */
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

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

  const messages = createUnsentMessages(needs)
  chat.subscribe(({ composing }) => composing, messages.composerChanged)

  /** What was never sent, by who wrote it and where: null is a new conversation, undefined is none yet. */
  const texts = new Map<string, string>()
  const textKey = (humanId: Id, conversationId: Id) => `${humanId} ${conversationId}`
  /** False while the chat looks for its conversation: what is typed meanwhile belongs to the one that it finds. */
  let isComposerTaken = false

  function keepComposing(humanId: Id) {
    const { clearPendingQuoteIfCurrent, composing, contentConversationId, setComposing } = chat.getState()
    const composed = messages.leaveComposer(composing)
    // It comes back with the message.
    if (composed?.quote) clearPendingQuoteIfCurrent(composed.quote)
    if (!composed && composing.trim() !== '') {
      const key = textKey(humanId, isComposerTaken ? contentConversationId : undefined)
      const waiting = texts.get(key)
      texts.set(key, waiting ? `${waiting}\n${composing}` : composing)
    }
    setComposing('')
    isComposerTaken = false
  }

  registerLogoutCleanup(keepComposing)

  return {
    /** What has been sent, until the server has it. */
    messages,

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

    /** The chat leaves its conversation, whose words wait for their author to open it again. */
    freeComposer(humanId: Id) {
      if (isComposerTaken) keepComposing(humanId)
    },
    /** The composer is that of the conversation in view. What waits for it comes back, if there is room. */
    takeComposer(humanId: Id) {
      isComposerTaken = true
      for (const conversationId of [undefined, chat.getState().contentConversationId]) {
        const key = textKey(humanId, conversationId)
        const text = texts.get(key)
        if (!text || chat.getState().composing !== '') continue
        texts.delete(key)
        chat.getState().setComposing(text)
      }
    },
    /** The conversation is gone: what waits there goes along to the one that the chat finds next. */
    releaseWords(humanId: Id, goneId: string) {
      const key = textKey(humanId, goneId)
      const text = texts.get(key)
      texts.delete(key)
      if (text) chat.getState().setComposing(text)
      for (const message of messages.ofConversation(goneId)) {
        const { conversationId, quote, sentId, state, toolUseId } = message
        if (conversationId !== goneId || sentId) continue
        messages.change(message, {
          conversationId: undefined,
          // The same words in another history aren't this message.
          lastTry: undefined,
          quote: quote?.sourceMessageId ? undefined : quote,
          state: state === 'underway' && !toolUseId ? state : 'waiting',
          toolUseId: undefined,
        })
      }
    },
  }
}

import type { ChatStore } from '@/chat/engine/store/createChatStore.ts'
import type { DraftConversation } from '../ChatPageState.ts'
import { createUnsentMessages, type UnsentMessagesNeeds } from './createUnsentMessages.ts'
import { createWrittenWords, type WritingPlace } from './createWrittenWords.ts'

interface Sending {
  conversationId: string
  isUpload: boolean
  sent: Promise<unknown>
}

type Id = string | null

interface OutboxNeeds extends UnsentMessagesNeeds {
  chat: {
    getState(): ChatStore
    subscribe<T>(selector: (state: ChatStore) => T, listener: (selected: T) => void): unknown
  }
  registerLogoutCleanup(task: (humanId: string | null) => void): unknown
  surviveReload(collect: () => unknown): unknown
}

/** What the user has written and the server may not have. It outlives the page, and words outlive the login. */
export function createOutbox({ chat, registerLogoutCleanup, surviveReload, ...needs }: OutboxNeeds) {
  const sendings = new Set<Sending>()
  const sendingsTo = (conversationId: string) =>
    [...sendings].filter(sending => sending.conversationId === conversationId)

  const messages = createUnsentMessages(needs)
  chat.subscribe(({ composing }) => composing, messages.composerChanged)

  const written = createWrittenWords({
    isBeginning: messages.isBeginning,
    stored: surviveReload(wordsForReload),
  })
  /** Null while the chat looks for its conversation: what is typed meanwhile belongs to the one that it finds. */
  let composerPlace: WritingPlace | null = null

  function keepComposing(humanId: Id) {
    const { clearPendingQuoteIfCurrent, composing, pendingQuote, setComposing } = chat.getState()
    const composed = messages.leaveComposer(composing, pendingQuote !== null)
    // It comes back with the message.
    if (composed?.quote) clearPendingQuoteIfCurrent(composed.quote)
    if (!composed) written.keep({ ...composerPlace, humanId, text: composing })
    setComposing('')
    composerPlace = null
  }

  registerLogoutCleanup(keepComposing)

  function wordsForReload() {
    const { composing: text, pendingQuote } = chat.getState()
    // What was sent once is on the phone anyway.
    const composed = messages.noteComposed(text, pendingQuote !== null)
    const { humanId } = needs.login.getState()
    const all = composed ? written.all() : written.allWith({ ...composerPlace, humanId, text })
    return all.filter(words => words.humanId === null || messages.mayStay(words))
  }

  // Nobody was signed in yet: whoever is next finds it in the composer, as without the reload.
  const nobodys = written.takeFrom(null, undefined)
  if (nobodys) chat.getState().setComposing(nobodys)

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

    /** The new conversation has its id: what was meant for it, or written there, finds it. */
    nameConversation(draft: DraftConversation, conversationId: string) {
      messages.nameConversation(draft, conversationId)
      written.nameConversation(draft.draftId, conversationId)
      if (composerPlace?.id === draft.draftId) composerPlace = { id: conversationId }
    },

    /** The chat leaves its conversation, whose words wait for their author to open it again. */
    freeComposer(humanId: Id) {
      if (composerPlace) keepComposing(humanId)
    },
    /** The composer is that of the conversation in view. What waits for it comes back, if there is room. */
    takeComposer(humanId: Id, place: WritingPlace) {
      composerPlace = place
      const { id, isDraft } = place
      if (chat.getState().composing !== '') return
      const text =
        written.takeFrom(humanId, undefined) ??
        (isDraft ? written.takeForDraft(humanId, id) : written.takeFrom(humanId, id))
      if (text) chat.getState().setComposing(text)
    },
    /** The conversation is gone: what waits there goes along to the one that the chat finds next. */
    releaseWords(humanId: Id, goneId: string) {
      const text = written.takeFrom(humanId, goneId)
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

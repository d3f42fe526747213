import { keepWhere } from '../../appendUnique.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import { type ChatStoreState, initialChatStoreState } from '../ChatStoreState.ts'
import type { ChatStoreParts } from '../parts/ChatStoreParts.ts'
import { withoutTurnArtifacts } from '../parts/turnSideState.ts'

/** Whose messages the store holds, and what stays when they change. */
export function conversationContent({ get, patch }: ChatStoreContext, parts: ChatStoreParts) {
  let leavePage = () => {}

  function replaceContent(kept: Partial<ChatStoreState>) {
    parts.clear()
    const { pickedChoices, userAbortedRunIds, verdictSettledRevision } = get()
    patch({
      ...initialChatStoreState(),
      pickedChoices,
      userAbortedRunIds,
      verdictSettledRevision,
      ...kept,
    })
  }

  /** An unsent text waits for the user to come back to its conversation. */
  function waitingRetry(): Partial<ChatStoreState> {
    const { pendingSendRetry } = get()
    return pendingSendRetry?.conversationId ? { pendingSendRetry } : {}
  }

  /** The page that followed the last turn is gone: the server knows better how far the answer is. */
  function dropStaleTurn() {
    parts.clearTurn()
    const state = get()
    const { chat } = state
    const unfinished = new Set([...chat.typingMessageIds, chat.streamingId])
    const messages = keepWhere(chat.messages, ({ id }) => !unfinished.has(id))
    const isWaiting = chat.status === 'sending' || chat.status === 'streaming'
    patch({
      chat: {
        ...chat,
        messages,
        status: isWaiting ? 'done' : chat.status,
        streamingId: null,
        activeRunId: null,
        typingMessageIds: [],
      },
      cannedTypingIds: [],
      tailDrainingIds: [],
      queuedUserIds: [],
      queuedRunMidByRunId: {},
      ...withoutTurnArtifacts(state),
    })
  }

  return {
    /**
     * A page that has just opened shows this conversation; null is a new one. There is one chat: a page that
     * filled it until now is told to leave it. What other pages handed over stays.
     */
    openConversation(conversationId: string | null, leave: () => void) {
      if (leavePage !== leave) {
        leavePage()
        leavePage = leave
      }
      const state = get()
      if (conversationId && state.contentConversationId === conversationId) return dropStaleTurn()
      replaceContent({
        contentConversationId: conversationId,
        // The user may have begun to write while the conversation was still being found.
        composing: state.composing,
        pendingQuote: state.pendingQuote,
        pendingQuoteConversationId: state.pendingQuoteConversationId,
        pendingComposerPrefill: state.pendingComposerPrefill,
        pendingComposerPrefillConversationId: state.pendingComposerPrefillConversationId,
        pendingHepanPartnerId: state.pendingHepanPartnerId,
        ...waitingRetry(),
      })
    },

    /** The user goes to another conversation; null is a new one. */
    switchContent(conversationId: string | null) {
      replaceContent({ contentConversationId: conversationId, ...waitingRetry() })
    },

    /** The new conversation has got its id: all that its first message brought stays. */
    nameConversation(conversationId: string) {
      patch({ contentConversationId: conversationId })
    },

    /** For another person. */
    resetChat() {
      replaceContent({})
    },
  }
}

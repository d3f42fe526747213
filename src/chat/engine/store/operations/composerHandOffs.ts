/*
 * Holds what one page leaves for the composer to pick up: a text, a quote, a prefill, a failed
 * send and a partner's id. Quote and prefill are stored next to the conversation they are meant
 * for, and null there means not yet bound; `claimNullBoundPendingsTo` binds them later. The
 * consuming methods return a value and clear it, so it is used once.
 */
import type { ChatQuote } from '../../quotes/ChatQuote.ts'
import type { ChatStoreContext } from '../ChatStoreContext.ts'
import type { ComposerPrefill, PendingSendRetry } from '../pendingRequests.ts'

const NO_PREFILL = { pendingComposerPrefill: null, pendingComposerPrefillConversationId: null } as const

/** What other pages leave for the composer. Without a conversation, the next one to open takes it. */
export const composerHandOffs = ({ get, patch }: ChatStoreContext) => ({
  setComposing(text: string) {
    patch({ composing: text })
  },

  setPendingQuote(quote: ChatQuote | null, conversationId: string | null = null) {
    // Without a quote the conversation becomes null too, so no binding is left behind for the next
    // quote.
    patch({ pendingQuote: quote, pendingQuoteConversationId: quote && conversationId })
  },
  clearPendingQuoteIfCurrent(quote: ChatQuote | null) {
    // Compares by identity: a quote set in the meantime stays, even one with the same text.
    if (get().pendingQuote === quote) patch({ pendingQuote: null, pendingQuoteConversationId: null })
  },

  requestComposerPrefill(text: string, artifactId: string, conversationId: string | null = null) {
    patch({
      pendingComposerPrefill: { text, artifactId },
      pendingComposerPrefillConversationId: conversationId,
    })
  },
  consumeComposerPrefill(): ComposerPrefill | null {
    const prefill = get().pendingComposerPrefill
    if (prefill) patch(NO_PREFILL)
    return prefill
  },
  // For a caller that saw a prefill earlier: if another has replaced it since, the caller gets
  // null and the newer one stays for its own reader.
  consumeComposerPrefillIfCurrent(prefill: ComposerPrefill): ComposerPrefill | null {
    if (get().pendingComposerPrefill !== prefill) return null
    patch(NO_PREFILL)
    return prefill
  },

  // Binds what has no conversation yet; a quote or prefill that already has one keeps it. Absent
  // ones are left out of the patch, so they gain no conversation.
  claimNullBoundPendingsTo(conversationId: string) {
    const state = get()
    const { pendingQuote, pendingComposerPrefill } = state
    patch({
      ...(pendingQuote && {
        pendingQuoteConversationId: state.pendingQuoteConversationId ?? conversationId,
      }),
      ...(pendingComposerPrefill && {
        pendingComposerPrefillConversationId: state.pendingComposerPrefillConversationId ?? conversationId,
      }),
    })
  },

  /** An older failure never hides a newer one. */
  setPendingSendRetry(retry: PendingSendRetry) {
    const { pendingSendRetry } = get()
    // An equal `seq` replaces the stored retry. With 3 stored, a retry with 2 is ignored, while 3
    // or 4 is taken.
    if (!pendingSendRetry || pendingSendRetry.seq <= retry.seq) patch({ pendingSendRetry: retry })
  },
  clearPendingSendRetry() {
    patch({ pendingSendRetry: null })
  },
  clearPendingSendRetryIfSuperseded(conversationId: string, seq: number) {
    const retry = get().pendingSendRetry
    // A send with `seq` 5 clears a retry with 5 or less in the same conversation; a later failure,
    // or one from elsewhere, stays.
    if (retry && retry.conversationId === conversationId && retry.seq <= seq)
      patch({ pendingSendRetry: null })
  },

  requestHepanPartner(subjectId: string) {
    patch({ pendingHepanPartnerId: subjectId })
  },
  consumeHepanPartner(): string | null {
    const subjectId = get().pendingHepanPartnerId
    patch({ pendingHepanPartnerId: null })
    return subjectId
  },
})

import { failureWords } from '@/api/failureWords.ts'
import { formatHttpErrorToast } from '@/api/formatHttpErrorToast.ts'
import { isAccountBannedError } from '@/api/requestFailures.ts'
import { bannedNoticeText } from '@/chat/engine/messages/bannedNoticeText.ts'
import { isConversationQuotaExceeded } from '@/chat/engine/messages/chatErrors.ts'
import type { ChatQuote } from '@/chat/engine/quotes/ChatQuote.ts'
import type { PendingSendRetry } from '@/chat/engine/store/pendingRequests.ts'
import { HttpError } from '@/shared/HttpError.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatPlace } from '../ChatPageState.ts'
import { composerQuote } from './composerViews.ts'
import type { TurnDetails } from './SendTextOptions.ts'

/** Where a message goes, whatever the page shows by then. */
export type Destination = Extract<ChatPlace, { kind: 'draft' | 'conversation' }>

/** What the user has written, for the case that it can't be sent. */
export interface UnsentText {
  author: ReturnType<ChatControllerContext['currentUser']>
  typedText: string
  quote?: ChatQuote | undefined
  details?: TurnDetails
}

const TOLD_LONG = { duration: 3000 }

export type UnsentTexts = ReturnType<typeof createUnsentTexts>

/** A message that fails costs nobody their words, and nobody wonders what became of it. */
export function createUnsentTexts(context: ChatControllerContext) {
  const { chat, isInCharge, login, notifier, outbox, useChatPage } = context
  let lastSeq = 0

  function isShown(to: Destination): boolean {
    const { place } = useChatPage.getState()
    if (!isInCharge() || place.kind !== to.kind) return false
    return idOf(place) === idOf(to)
  }

  /** Speaking hides the text field, and what would return there. */
  function isFieldFree(): boolean {
    return !useChatPage.getState().isVoiceInput && chat.getState().composing === ''
  }

  return {
    isShown,

    /** Counts the messages: an older failure never takes the place of a newer one. */
    nextSeq() {
      lastSeq += 1
      return lastSeq
    },

    /** The text returns to the composer where that is free, else to the bar that offers it again. */
    giveBack({ author, typedText: text, quote, details }: UnsentText, to: Destination, seq: number) {
      const state = chat.getState()
      const conversationId = to.kind === 'conversation' ? to.conversationId : undefined
      if (!author.isHere()) return outbox.keepText(author.humanId, conversationId, text)
      const isQuoteFree = !quote || !composerQuote(state, conversationId)
      if (isShown(to) && isFieldFree() && isQuoteFree) {
        state.setComposing(text)
        if (quote) state.setPendingQuote(quote, conversationId)
      } else if (!isShown(to) && !conversationId) {
        outbox.keepText(author.humanId, null, text)
      } else if (text) {
        const { subjectRef } = details ?? {}
        const retry = { text, seq, conversationId, quote, subjectRef }
        state.setPendingSendRetry(withWaitingText(retry, state.pendingSendRetry))
      }
    },

    tell(error: unknown, fallback: string) {
      if (isAccountBannedError(error)) login.getState().setBannedNotice(bannedNoticeText(error))
      else if (isConversationQuotaExceeded(error)) notifier.toast('已达会话数量上限')
      else if (!(error instanceof HttpError)) notifier.toast(failureWords(error, fallback))
      // A refused login ends the session, which says so.
      else if (error.status !== 401) notifier.toast(formatHttpErrorToast(error, { dev: false }), TOLD_LONG)
    },
  }
}

/** The bar offers one message: words that already wait there go along, in the order they were said. */
function withWaitingText(retry: PendingSendRetry, waiting: PendingSendRetry | null): PendingSendRetry {
  if (!waiting || waiting.conversationId !== retry.conversationId) return retry
  const [older, newer] = waiting.seq < retry.seq ? [waiting, retry] : [retry, waiting]
  return { ...newer, text: `${older.text}\n${newer.text}`, quote: newer.quote ?? older.quote }
}

const idOf = (place: Destination) => (place.kind === 'draft' ? place.draftId : place.conversationId)

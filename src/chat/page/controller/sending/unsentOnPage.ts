import { failureWords } from '@/api/failures/failureWords.ts'
import { formatHttpErrorToast } from '@/api/failures/formatHttpErrorToast.ts'
import { isAccountBannedError, isRefusal } from '@/api/failures/requestFailures.ts'
import { bannedNoticeText } from '@/chat/engine/messages/bannedNoticeText.ts'
import { isConversationQuotaExceeded } from '@/chat/engine/messages/chatErrors.ts'
import { HttpError } from '@/shared/HttpError.ts'
import { isOneOf } from '@/shared/values.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatPlace } from '../ChatPageState.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import { composerQuote, shownConversationId } from './composerViews.ts'
import type { NewMessage, UnsentMessage } from './createUnsentMessages.ts'

/** Where a message goes, whatever the page shows by then. */
export type Destination = Extract<ChatPlace, { kind: 'draft' | 'conversation' }>

/** The author is who was signed in at the tap on "send". */
type Sent = Partial<Omit<NewMessage, 'humanId' | 'conversationId' | 'draft'>> & {
  author: ReturnType<ChatControllerContext['currentUser']>
}

const TOLD_LONG = { duration: 3000 }

export type UnsentOnPage = ReturnType<typeof createUnsentOnPage>

/**
 * What the page does with the unsent messages that the outbox keeps: one that fails costs nobody their words, and
 * nobody wonders what became of it.
 */
export function createUnsentOnPage(context: ChatControllerContext, { history }: { history: ChatHistory }) {
  const { chat, isInCharge, login, notifier, outbox, patchPage, useChatPage } = context

  function isShown(to: Destination): boolean {
    const { place } = useChatPage.getState()
    if (!isInCharge() || place.kind !== to.kind) return false
    return idOf(place) === idOf(to)
  }

  /** What the server doesn't have yet. The question for a hexagram waits in the conversation itself. */
  const shownMessages = () =>
    outbox.messages
      .ofConversation(shownConversationId(useChatPage.getState()))
      .filter(({ sentId, toolUseId }) => !sentId && !toolUseId)

  /** One bar offers what waits here, one after the other. Pictures whose words are in the composer come first. */
  function offer() {
    if (!isInCharge()) return
    const { pendingSendRetry, clearPendingSendRetry, setPendingSendRetry } = chat.getState()
    const messages = shownMessages()
    const next =
      messages.find(({ images, state }) => images && state === 'composing') ??
      messages.find(({ state }) => state === 'waiting') ??
      null
    patchPage({
      isSendingImages: messages.some(({ media, state }) => media === 'images' && state === 'underway'),
    })
    if (next === pendingSendRetry) return
    clearPendingSendRetry()
    if (next) setPendingSendRetry(next)
  }

  /** Words return to the composer where they were written, if that is free. Speaking would hide them there. */
  function compose(message: UnsentMessage): boolean {
    const { conversationId, draft, images, quote, recording, text } = message
    const { place, isVoiceInput } = useChatPage.getState()
    const state = chat.getState()
    const isHere = isInCharge() && shownMessages().includes(message)
    const isOwnPlace = !draft || (place.kind === 'draft' && place.draftId === draft.draftId)
    // The user may have emptied it to write something else to pictures that came back.
    const isTaken = state.composing !== '' || shownMessages().some(({ state }) => state === 'composing')
    const isFree = !isVoiceInput && !isTaken && !(quote && composerQuote(state, conversationId))
    if (recording || !isHere || !isOwnPlace || !isFree) return false
    // Pictures alone only give their quote back: what the user writes next needn't wait for them.
    const isAlone = images !== undefined && text.trim() === ''
    outbox.messages.change(message, isAlone ? { quote: undefined } : { state: 'composing' })
    state.setComposing(text)
    if (quote) state.setPendingQuote(quote, conversationId)
    return !isAlone
  }

  /** Neither the composer nor the bar offers it any longer. */
  function withdraw(message: UnsentMessage) {
    outbox.messages.change(message, { state: 'underway' })
    if (message.state !== 'composing') return
    const { clearPendingQuoteIfCurrent, setComposing } = chat.getState()
    setComposing('')
    if (message.quote) clearPendingQuoteIfCurrent(message.quote)
  }

  function composeFirst() {
    const conversationId = context.liveConversationId()
    for (const message of shownMessages()) {
      // Its own conversation is gone: it belongs to this one from here on.
      const isHomeless = !message.draft && !message.conversationId
      if (conversationId && isHomeless) outbox.messages.change(message, { conversationId })
    }
    shownMessages()
      .filter(({ state, text }) => state === 'waiting' && text.trim() !== '')
      .some(compose)
  }

  /** To the composer, or to the bar above it. What the server has turned down is only told, but for the words. */
  function giveBack({ seq }: Pick<UnsentMessage, 'seq'>, error?: unknown) {
    const kept = outbox.messages.find({ seq })
    if (!kept) return
    const message = kept.images && arePicturesRefused(error) ? outbox.messages.removePictures(kept) : kept
    const isComposed = compose(message)
    const isOver = message.recording ? isTurnedDown(error) : !message.images && message.text.trim() === ''
    if (isOver) outbox.messages.remove(message)
    else if (!isComposed) outbox.messages.change(message, { state: 'waiting' })
    // The conversation may have been deleted elsewhere: the history tells, and all this goes along to another one.
    if (error instanceof HttpError && error.status === 404) void history.fillGaps()
  }

  /** The page was left while these were on their way. */
  function showUnderway() {
    for (const message of shownMessages()) {
      const { draft, quote, state, text } = message
      if (state !== 'underway' || draft || text.trim() === '') continue
      history.showOutgoing(message, { text, quote })
      const stop = outbox.messages.subscribe(() => {
        const now = outbox.messages.find(message)
        if (now?.state === 'underway') return
        stop()
        history.endOutgoing(message)
        // One that has arrived stays in sight until the history brings it.
        if (now) history.refresh()
      })
    }
  }

  return {
    isShown,

    /** From the tap on "send": nothing of it gets lost from here on. What goes out `again` is the same message. */
    keep({ author: { humanId }, text = '', ...message }: Sent, to: Destination, again?: UnsentMessage) {
      const place = to.kind === 'draft' ? { draft: to } : { conversationId: to.conversationId }
      const kept = { humanId, text, ...message, ...place }
      return again ? outbox.messages.sendAgain(again, kept) : outbox.messages.add(kept)
    },

    /** Out of the composer, or of the bar above it: the words of a suggestion that is tapped again. */
    takeBack(text: string, to: Destination): UnsentMessage | undefined {
      const message = shownMessages().find(
        ({ draft, media, quote, state, ...waiting }) =>
          waiting.text === text &&
          (state === 'waiting' || state === 'composing') &&
          !media &&
          !quote &&
          draft?.draftId === (to.kind === 'draft' ? to.draftId : undefined),
      )
      if (message) withdraw(message)
      return message
    },
    withdraw,

    giveBack,

    /** The user doesn't want to send it any more. Words that went with pictures stay. */
    putAway(message: UnsentMessage) {
      if (!message.images || message.text.trim() === '') return outbox.messages.remove(message)
      const words = outbox.messages.removePictures(message)
      if (message.state === 'composing') outbox.messages.composerChanged(chat.getState().composing)
      else giveBack(words)
    },

    /** For as long as the page is open. */
    open(): () => void {
      const stopListening = [
        outbox.messages.subscribe(offer),
        useChatPage.subscribe(({ isInCharge, place }) => isInCharge && place, offer),
        // Back at the keyboard, what came back meanwhile is in the composer, too.
        useChatPage.subscribe(({ isVoiceInput }) => isVoiceInput, composeFirst),
      ]
      return () => {
        for (const stop of stopListening) stop()
      }
    },

    /** Another conversation is shown: what came back for it, or is still on its way, is here again. */
    arrive() {
      showUnderway()
      composeFirst()
    },
    /** What hasn't arrived, as the history has told. */
    offerMissing() {
      for (const message of shownMessages()) {
        if (message.state === 'unclear') outbox.messages.change(message, { state: 'waiting' })
      }
      composeFirst()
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

/** A login that has ended turns nothing down. */
export const isTurnedDown = (error: unknown) =>
  isRefusal(error) && !(error instanceof HttpError && error.status === 401)

/** What is wrong with the login, the account or the conversation is no matter of the pictures. */
const arePicturesRefused = (error: unknown) =>
  isRefusal(error) && !(error instanceof HttpError && isOneOf([401, 403, 404, 409], error.status))

const idOf = (place: Destination) => (place.kind === 'draft' ? place.draftId : place.conversationId)

import { appendLine } from '@/chat/engine/followups/followupBasket.ts'
import { clearFollowupDraft } from '@/chat/engine/followups/followupDrafts.ts'
import { ritualLockBar } from '@/chat/engine/ritual/ritualLockBar.ts'
import type { ComposerPrefill } from '@/chat/engine/store/pendingRequests.ts'
import { CHAT_PAGE_PATH } from '@/shared/pagePaths.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { composerPrefill, composerQuote } from './composerViews.ts'
import { SEND_LATER_TEXT, type SendReturned } from './createReturnedSending.ts'
import type { UnsentMessage } from './createUnsentMessages.ts'
import type { SendImages } from './imageSending.ts'
import type { OutgoingTurn } from './OutgoingTurn.ts'
import type { QuestionAnswers } from './questionAnswers.ts'
import type { SendTextOptions, TurnDetails } from './SendTextOptions.ts'
import type { SendingNeeds, TurnDelivery } from './turnDelivery.ts'
import type { Destination, UnsentOnPage } from './unsentOnPage.ts'

/** The source of the questions that the home page prepares about the user's own cast. */
const SELF_CAST_SOURCE = 'home-sanjie'

interface ComposerSendingNeeds extends SendingNeeds {
  delivery: TurnDelivery
  questions: QuestionAnswers
  sendImages: SendImages
  sendReturned: SendReturned
  unsent: UnsentOnPage
}

export type ComposerSending = ReturnType<typeof createComposerSending>

/** Texts on their way: from the composer, or from a suggestion that was tapped. */
export function createComposerSending(
  context: ChatControllerContext,
  { conversations, delivery, history, questions, sendImages, sendReturned, unsent }: ComposerSendingNeeds,
) {
  const { chat, login, notifier, outbox, requireLogin, useChatPage, liveConversationId } = context
  const tappedTexts = new Set<string>()
  let selfCastConversationId: string | null = null

  /** After an outage the tap that sends first finds the conversation. False when the words stay where they are. */
  async function reconnect(): Promise<boolean> {
    const { composing } = chat.getState()
    await conversations.retryPlace()
    const { isInCharge, place } = useChatPage.getState()
    if (place.kind === 'failed') notifier.toast(place.message)
    return isInCharge && chat.getState().composing === composing
  }
  const isDisconnected = () => useChatPage.getState().place.kind === 'failed'

  /** Where a message would go now; null when none can be sent, and the user knows why. */
  function destination(): Destination | null {
    if (!requireLogin(CHAT_PAGE_PATH) || login.getState().bannedNotice) return null
    const { place } = useChatPage.getState()
    switch (place.kind) {
      case 'draft':
      case 'conversation':
        return place
      case 'preparing':
        notifier.toast('会话准备中')
        return null
      case 'failed':
        notifier.toast(place.message)
        void conversations.retryPlace()
        return null
      case 'none':
        notifier.toast('缺少会话参数')
        return null
    }
  }

  function takeQuote() {
    const state = chat.getState()
    const quote = composerQuote(state, liveConversationId())
    if (quote) state.clearPendingQuoteIfCurrent(quote)
    return quote ?? undefined
  }

  /** The composer is free for the next message at once. */
  function takeComposer() {
    const { composing: text, setComposing } = chat.getState()
    const again = outbox.messages.takeComposed()
    setComposing('')
    const quote = takeQuote()
    return { text, quote, again }
  }

  /** The prepared question has been asked or put away. */
  function finishPrefill(prefill: ComposerPrefill) {
    chat.getState().consumeComposerPrefillIfCurrent(prefill)
    clearFollowupDraft(prefill.artifactId)
  }

  /** What goes out `again` has its pictures with it. */
  async function deliverText(
    text: string,
    to: Destination,
    { quote, ...given }: SendTextOptions,
    { again, bubble }: { again?: UnsentMessage | undefined; bubble?: object } = {},
  ) {
    if (again?.images) return sendImages({ images: again.images, text, quote }, to, again)
    context.raiseBindingGeneration()
    const isAboutCast = to.kind === 'conversation' && to.conversationId === selfCastConversationId
    const details = { ...given, ...(isAboutCast && { selfCastIntent: true as const }) }
    const author = context.currentUser()
    const kept = unsent.keep({ author, text, quote, details }, to, again)
    const turn: OutgoingTurn = { author, kept, text, bubble }
    return delivery.deliver(turn, to)
  }

  /** A text is sent once, however often it is tapped before the server has it. */
  async function sendText(given: string, options: SendTextOptions = {}): Promise<boolean> {
    const text = given.trim()
    if (isDisconnected() && !(await reconnect())) return false
    const to = text && destination()
    if (!to) return false
    const tap = `${to.kind === 'draft' ? to.draftId : to.conversationId}\n${text}`
    if (tappedTexts.has(tap)) return false
    tappedTexts.add(tap)
    const again = unsent.takeBack(text, to)
    return deliverText(text, to, options, { again }).finally(() => tappedTexts.delete(tap))
  }

  /** The text with what another page has prepared ahead of it. */
  async function sendComposer(): Promise<boolean> {
    const state = chat.getState()
    if (ritualLockBar(state.activeRitual).locked) return false
    if (questions.answer(state.composing)) {
      state.setComposing('')
      return true
    }
    const conversationId = liveConversationId()
    const prefill = composerPrefill(state, conversationId)
    const text = prefill ? appendLine(prefill.text, state.composing) : state.composing.trim()
    const to = text && destination()
    if (!to) return false
    const { again, quote } = takeComposer()
    if (prefill) {
      finishPrefill(prefill)
      if (conversationId && prefill.artifactId === SELF_CAST_SOURCE) selfCastConversationId = conversationId
    }
    history.stickToBottom()
    return deliverText(text, to, { quote, ...again?.details }, { again })
  }

  return {
    reconnect,
    destination,
    takeComposer,
    sendText,
    deliverText,

    /** Leaves it to the user when to send this text. */
    offerText(text: string, details: TurnDetails) {
      const to = destination()
      if (!to) return
      unsent.giveBack(unsent.keep({ author: context.currentUser(), text, details }, to))
      notifier.toast(SEND_LATER_TEXT)
    },

    /** The words take the place of the bubble that stands for them, and the composer's quote along. */
    async sendSpokenText(text: string, to: Destination, bubble: object): Promise<boolean> {
      if (!text) return false
      if (unsent.isShown(to) && questions.answer(text)) return true
      const quote = unsent.isShown(to) ? takeQuote() : undefined
      return deliverText(text, to, { quote }, { bubble })
    },

    async submitComposer(): Promise<boolean> {
      if (isDisconnected() && !(await reconnect())) return false
      return sendReturned(outbox.messages.findComposed(), sendComposer)
    },

    dismissComposerPrefill() {
      const prefill = chat.getState().pendingComposerPrefill
      if (prefill) finishPrefill(prefill)
    },
  }
}

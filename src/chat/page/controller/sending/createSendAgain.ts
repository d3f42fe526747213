/*
 * Sends the message in the retry bar again, or puts it away. The store holds only the bar's entry;
 * the message itself is looked up in the outbox, so an entry whose message is gone does nothing.
 * Pictures that go with the composer's words are sent directly, while the rest passes through
 * `sendReturned`, which may hold it back for a ritual.
 */
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatConversations } from '../conversations/createConversations.ts'
import type { ComposerSending } from './composerSending.ts'
import type { SendReturned } from './createReturnedSending.ts'
import type { UnsentMessage, UnsentRecording } from './createUnsentMessages.ts'
import type { SendImages } from './imageSending.ts'
import type { PickedImage } from './pickedImage.ts'
import type { Destination, UnsentOnPage } from './unsentOnPage.ts'

interface SendAgainNeeds {
  composer: ComposerSending
  conversations: ChatConversations
  sendImages: SendImages
  sendReturned: SendReturned
  speakAgain: (message: UnsentRecording, to: Destination) => Promise<void>
  unsent: UnsentOnPage
}

/** The bar above the composer offers what couldn't be sent: words, a recording, or pictures. */
export function createSendAgain(
  { chat, outbox, useChatPage }: ChatControllerContext,
  { composer, conversations, sendImages, sendReturned, speakAgain, unsent }: SendAgainNeeds,
) {
  function offered(): UnsentMessage | undefined {
    const { pendingSendRetry } = chat.getState()
    return pendingSendRetry ? outbox.messages.find(pendingSendRetry) : undefined
  }

  function sendWithComposer(images: readonly PickedImage[], message: UnsentMessage, to: Destination) {
    const { text, quote } = composer.takeComposer()
    // A message in the composer has its quote there: if the user has removed it, the old one
    // mustn't return. One that waits in the bar falls back on its own quote.
    const ownQuote = message.state === 'composing' ? undefined : message.quote
    return sendImages({ images, text, quote: quote ?? ownQuote }, to, message)
  }

  /** Pictures without words of their own take along what the user has just written to them, and sees. */
  const areWordsMeant = ({ draft, images, text }: UnsentMessage): boolean =>
    images !== undefined &&
    text.trim() === '' &&
    !useChatPage.getState().isVoiceInput &&
    !outbox.messages.findComposed() &&
    // They are an answer to the master.
    !chat.getState().pendingAskInput &&
    (!draft || unsent.isShown({ kind: 'draft', ...draft }))

  return {
    async retryPendingSend(): Promise<boolean> {
      const message = offered()
      const shown = message && composer.destination()
      if (!shown) return false
      // `state` is that of the tap. `sendReturned` may call back much later, and the message is
      // then compared with it.
      const { draft, images, quote, recording, details, state, text } = message
      if (images && (state === 'composing' || areWordsMeant(message)))
        return sendWithComposer(images, message, shown)

      return sendReturned(message, async () => {
        // Another tap was quicker.
        if (outbox.messages.find(message)?.state !== state) return false
        unsent.withdraw(message)
        // A message that was to begin a new conversation goes to its own draft, even if the page
        // now shows another place; that draft is resumed first.
        const to: Destination = draft ? { kind: 'draft', ...draft } : shown
        if (draft && !unsent.isShown(to)) conversations.resumeDraft(draft)
        if (recording) {
          await speakAgain({ ...message, recording }, to)
          // `speakAgain` resolves without a result, so the outbox tells: a recording still kept
          // there counts as not sent.
          return outbox.messages.find(message) === undefined
        }
        return composer.deliverText(text, to, { quote, ...details }, { again: message })
      })
    },

    dismissPendingSendRetry() {
      const message = offered()
      if (message) unsent.putAway(message)
    },
  }
}

import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatConversations } from '../conversations/createConversations.ts'
import type { ComposerSending } from './composerSending.ts'
import type { UnsentMessage, UnsentRecording } from './createUnsentMessages.ts'
import type { SendImages } from './imageSending.ts'
import type { PickedImage } from './pickedImage.ts'
import type { Destination, UnsentOnPage } from './unsentOnPage.ts'

interface SendAgainNeeds {
  composer: ComposerSending
  conversations: ChatConversations
  sendImages: SendImages
  speakAgain: (message: UnsentRecording, to: Destination) => Promise<void>
  unsent: UnsentOnPage
}

/** The bar above the composer offers what couldn't be sent: words, a recording, or pictures. */
export function createSendAgain(
  { chat, outbox }: ChatControllerContext,
  { composer, conversations, sendImages, speakAgain, unsent }: SendAgainNeeds,
) {
  function offered(): UnsentMessage | undefined {
    const { pendingSendRetry } = chat.getState()
    return pendingSendRetry ? outbox.messages.find(pendingSendRetry) : undefined
  }

  /** Their own words have come back there; pictures without any take what there is. */
  function sendWithComposer(images: readonly PickedImage[], message: UnsentMessage, to: Destination) {
    const { text, quote, again } = composer.takeComposer()
    const isOwn = again?.seq === message.seq
    if (again && !isOwn) outbox.messages.remove(again)
    return sendImages({ images, text, quote: isOwn ? quote : (quote ?? message.quote) }, to, message)
  }

  return {
    async retryPendingSend(): Promise<boolean> {
      const message = offered()
      const shown = message && composer.destination()
      if (!shown) return false
      const { draft, images, quote, recording, details, state, text } = message
      if (images && state === 'composing') return sendWithComposer(images, message, shown)
      return composer.sendAgain(message, async () => {
        // Another tap was quicker.
        if (outbox.messages.find(message)?.state !== state) return false
        unsent.withdraw(message)
        const to: Destination = draft ? { kind: 'draft', ...draft } : shown
        if (draft && !unsent.isShown(to)) conversations.resumeDraft(draft)
        if (recording) {
          await speakAgain({ ...message, recording }, to)
          return outbox.messages.find(message) === undefined
        }
        if (images && text.trim() === '') return sendWithComposer(images, message, to)
        return composer.deliverText(text, to, { quote, ...details }, { again: message })
      })
    },

    dismissPendingSendRetry() {
      const message = offered()
      if (message) unsent.putAway(message)
    },
  }
}

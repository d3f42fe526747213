import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatConversations } from '../conversations/createConversations.ts'
import type { ComposerSending } from './composerSending.ts'
import type { UnsentMessage, UnsentRecording } from './createUnsentMessages.ts'
import type { ImageSending } from './imageSending.ts'
import type { Destination, UnsentOnPage } from './unsentOnPage.ts'

interface SendAgainNeeds {
  composer: ComposerSending
  conversations: ChatConversations
  images: ImageSending
  speakAgain: (message: UnsentRecording, to: Destination) => Promise<void>
  unsent: UnsentOnPage
}

/** The bar above the composer offers what couldn't be sent: words, a recording, or pictures. */
export function createSendAgain(
  { chat, outbox }: ChatControllerContext,
  { composer, conversations, images, speakAgain, unsent }: SendAgainNeeds,
) {
  function offered(): UnsentMessage | undefined {
    const { pendingSendRetry } = chat.getState()
    return pendingSendRetry ? outbox.messages.find(pendingSendRetry) : undefined
  }

  return {
    async retryPendingSend(): Promise<boolean> {
      const message = offered()
      const shown = message && composer.destination()
      if (!shown) return false
      unsent.withdraw(message)
      const { draft, images: pictures, quote, recording, details, text } = message
      const to: Destination = draft ? { kind: 'draft', ...draft } : shown
      if (draft && !unsent.isShown(to)) conversations.resumeDraft(draft)
      if (recording) {
        await speakAgain({ ...message, recording }, to)
        return outbox.messages.find(message) === undefined
      }
      return pictures
        ? images.send(pictures, message)
        : composer.deliverText(text, to, { quote, ...details }, { again: message })
    },

    dismissPendingSendRetry() {
      const message = offered()
      if (message) outbox.messages.remove(message)
    },
  }
}

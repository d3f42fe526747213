import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { createComposerSending } from './composerSending.ts'
import { createImageSending } from './imageSending.ts'
import { createQuestionAnswers } from './questionAnswers.ts'
import { createTurnDelivery, type SendingNeeds } from './turnDelivery.ts'
import { createUnsentTexts } from './unsentTexts.ts'

export type ChatSending = ReturnType<typeof createSending>

/** The user's messages on their way to the server, and back into the composer when they can't be sent. */
export function createSending(context: ChatControllerContext, needs: SendingNeeds) {
  const unsent = createUnsentTexts(context)
  const delivery = createTurnDelivery(context, { ...needs, unsent })
  const questions = createQuestionAnswers(context, { ...needs, unsent })
  const composer = createComposerSending(context, { ...needs, delivery, questions, unsent })
  const images = createImageSending(context, { ...needs, composer, delivery, unsent })

  return {
    /** Every change of the composer's text. */
    typeText(text: string) {
      context.chat.getState().setComposing(text)
      needs.history.stickSoon()
    },
    /** Whether a message could go out now. If not, the user knows why. */
    canSend: () => composer.destination() !== null,
    /** Where a message would go now; null when none can be sent, and the user knows why. */
    destination: composer.destination,
    isShown: unsent.isShown,
    /** The send button and the keyboard's send key: the text with its quote and prepared question. */
    submitComposer: composer.submitComposer,
    /** A text that isn't the composer's, such as a suggestion. True once the server has it. */
    sendText: composer.sendText,
    sendSpokenText: composer.sendSpokenText,
    /** Lets the user choose up to nine pictures and sends them. Ends when the picker has closed. */
    pickImages: images.pickImages,

    confirmLiuyaoQuestion: questions.confirmLiuyaoQuestion,
    extendLiuyaoQuestion: questions.extendLiuyaoQuestion,
    pickAskChoice: questions.pickAskChoice,

    retryPendingSend: composer.retryPendingSend,
    dismissPendingSendRetry: composer.dismissPendingSendRetry,
    dismissComposerPrefill: composer.dismissComposerPrefill,
  }
}

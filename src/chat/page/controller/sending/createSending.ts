import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { RitualGate } from '../ritual/createRitualGate.ts'
import { createComposerSending } from './composerSending.ts'
import { createReturnedSending } from './createReturnedSending.ts'
import { createSendAgain } from './createSendAgain.ts'
import type { UnsentRecording } from './createUnsentMessages.ts'
import { createImagePicking } from './imagePicking.ts'
import { createImageSending } from './imageSending.ts'
import { createQuestionAnswers } from './questionAnswers.ts'
import { createTurnDelivery, type SendingNeeds } from './turnDelivery.ts'
import { createUnheardMessages } from './unheardMessages.ts'
import { createUnsentOnPage, type Destination } from './unsentOnPage.ts'

export type ChatSending = ReturnType<typeof createSending>

interface Needs extends SendingNeeds {
  beginRitual: RitualGate
  speakAgain: (message: UnsentRecording, to: Destination) => Promise<void>
}

/**
 * The user's messages, from the tap on "send" until the master begins to answer:
 *
 * 1. The phone keeps the message (`createUnsentMessages`) and the chat shows it as on its way (`turnDelivery`).
 * 2. The server gets it, once (`messageRequests`). If that fails, it is offered again (`unsentOnPage`).
 * 3. The master is asked for an answer (`turnDelivery`). Until he begins, the phone keeps the question.
 *
 * Where nobody heard whether 2 or 3 has worked, as after a restart, the history tells (`unheardMessages`).
 */
export function createSending(context: ChatControllerContext, needs: Needs) {
  const unsent = createUnsentOnPage(context, needs)
  const delivery = createTurnDelivery(context, { ...needs, unsent })
  const unheard = createUnheardMessages(context, { ...needs, delivery, unsent })
  const questions = createQuestionAnswers(context, { ...needs, unsent })
  const sendImages = createImageSending(context, { ...needs, delivery, unsent })
  const sendReturned = createReturnedSending(context, { ...needs, unsent })
  const parts = { ...needs, delivery, questions, sendImages, sendReturned, unsent }
  const composer = createComposerSending(context, parts)
  const again = createSendAgain(context, { ...parts, composer })

  return {
    open() {
      const stopListening = [unsent.open(), questions.open()]
      return () => {
        for (const stop of stopListening) stop()
      }
    },
    /** The page shows another conversation. */
    arrive() {
      unsent.arrive()
      void unheard.arrive()
    },
    findUnheard: unheard.find,
    pageShown: unheard.pageShown,
    keep: unsent.keep,
    giveBack: unsent.giveBack,

    /** Every change of the composer's text. */
    typeText(text: string) {
      context.chat.getState().setComposing(text)
      needs.history.stickSoon()
    },
    /** After an outage a tap first finds the conversation. False when it can't go on. */
    reconnect: composer.reconnect,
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
    /** Leaves it to the user when to send this text. */
    offerText: composer.offerText,
    /** Lets the user choose up to nine pictures and sends them. Ends when the picker has closed. */
    pickImages: createImagePicking(context, { composer, sendImages }),

    confirmLiuyaoQuestion: questions.confirmLiuyaoQuestion,
    extendLiuyaoQuestion: questions.extendLiuyaoQuestion,
    pickAskChoice: questions.pickAskChoice,

    ...again,
    dismissComposerPrefill: composer.dismissComposerPrefill,
  }
}

import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { RitualGate } from '../ritual/createRitualGate.ts'
import { isSameRitual } from '../ritual/isSameRitual.ts'
import { findRitualLaunch, isRitualOnItsWay } from '../ritual/ritualLaunch.ts'
import type { UnsentMessage } from './createUnsentMessages.ts'
import type { UnsentOnPage } from './unsentOnPage.ts'

export const SEND_LATER_TEXT = '网络不稳，请稍后再发'

interface ReturnedSendingNeeds {
  beginRitual: RitualGate
  unsent: UnsentOnPage
}

export type SendReturned = ReturnType<typeof createReturnedSending>

/**
 * `send` takes a message that came back to its user out again. If it asks for a ritual, that or another one may have
 * begun since.
 */
export function createReturnedSending(
  context: ChatControllerContext,
  { beginRitual, unsent }: ReturnedSendingNeeds,
) {
  const { chat, notifier, outbox, useChatPage } = context

  /** Whoever was told that nobody knows, and sends it all the same, needn't wait once more. */
  const isDecided = () =>
    useChatPage.getState().ritualPosition === 'silent' &&
    !findRitualLaunch(context) &&
    !isRitualOnItsWay(context)

  /** It has begun after all, and needs no words any more. */
  function dropIfBegun(message: UnsentMessage) {
    const { activeRitual } = chat.getState()
    if (!message.details || !activeRitual || !isSameRitual(activeRitual, message.details, null)) return
    unsent.withdraw(message)
    outbox.messages.remove(message)
  }

  return async (message: UnsentMessage | undefined, send: () => Promise<boolean>): Promise<boolean> => {
    const mode = message?.details?.ritualLaunchMode
    if (!message || !mode || isDecided()) return send()

    const isStillThere = () => outbox.messages.find(message)?.state === message.state
    // What the user has changed or sent meanwhile waits for another tap.
    const sendSame = async () => isStillThere() && send()
    const isSent = await beginRitual({
      mode,
      text: message.text,
      send: sendSame,
      leaveOpen(mayHaveBegun) {
        if (!mayHaveBegun) return sendSame()
        notifier.toast(SEND_LATER_TEXT)
        return false
      },
    })
    if (isStillThere()) dropIfBegun(message)
    return isSent
  }
}

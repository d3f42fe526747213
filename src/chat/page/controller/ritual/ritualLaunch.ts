import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { UnsentMessage } from '../sending/createUnsentMessages.ts'
import { strayMs } from '../sending/strayMs.ts'

/**
 * The ritual that was asked for in the conversation in view, from the tap on until it is there. Before the master has
 * begun with it, only this phone knows that it will come.
 */
export function findRitualLaunch({ outbox, useChatPage }: ChatControllerContext): UnsentMessage | undefined {
  const { place } = useChatPage.getState()
  const [conversationId, draftId] = [
    place.kind === 'conversation' ? place.conversationId : null,
    place.kind === 'draft' ? place.draftId : undefined,
  ]
  return outbox.messages
    .ofConversation(conversationId)
    .find(
      ({ details, draft, sentId, state }) =>
        details?.ritualLaunchMode !== undefined &&
        draft?.draftId === draftId &&
        (state === 'underway' || state === 'opening' || (state === 'unclear' && !sentId)),
    )
}

/** Its request is open, or was on its way as the app ended and can still reach the server. */
export function isLaunchOnItsWay({ lastTry, state }: UnsentMessage, nowMs: number): boolean {
  if (state !== 'opening' || !lastTry) return state !== 'opening'
  return lastTry.isFromBefore ? strayMs(lastTry, nowMs) > 0 : !lastTry.isOver
}

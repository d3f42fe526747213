import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { UnsentMessage } from '../sending/createUnsentMessages.ts'
import { strayMs } from '../sending/strayMs.ts'

/** Nobody may hear of its end: then it is over by now. */
const LONGEST_REQUEST_MS = 150_000

/**
 * A ritual that was asked for, from the tap on until it is there. Before the master has begun with it, only this phone
 * knows that it will come.
 */
const isLaunch = ({ details, sentId, state }: UnsentMessage): boolean =>
  details?.ritualLaunchMode !== undefined &&
  (state === 'underway' || state === 'opening' || (state === 'unclear' && !sentId))

/** The one in the conversation in view. */
export function findRitualLaunch({ outbox, useChatPage }: ChatControllerContext): UnsentMessage | undefined {
  const { place } = useChatPage.getState()
  const conversationId = place.kind === 'conversation' ? place.conversationId : undefined
  const draftId = place.kind === 'draft' ? place.draftId : undefined
  return outbox.messages
    .own()
    .find(
      message =>
        isLaunch(message) && message.conversationId === conversationId && message.draft?.draftId === draftId,
    )
}

/** Its request is open, or was on its way as the app ended and can still reach the server. */
export function isLaunchOnItsWay(message: UnsentMessage, nowMs: number): boolean {
  const { lastTry, state } = message
  if (!isLaunch(message)) return false
  if (lastTry?.isFromBefore) return strayMs(lastTry, nowMs) > 0
  const isOpen = lastTry && !lastTry.isOver && nowMs - lastTry.startedAtMs < LONGEST_REQUEST_MS
  return state === 'underway' || (state === 'opening' && isOpen === true)
}

/** In any conversation: the server may end one ritual for another. */
export const isRitualOnItsWay = (
  { clock, outbox }: Pick<ChatControllerContext, 'clock' | 'outbox'>,
  besides?: UnsentMessage,
): boolean =>
  outbox.messages
    .own()
    .some(message => message.seq !== besides?.seq && isLaunchOnItsWay(message, clock.now()))

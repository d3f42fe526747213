import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { UnsentMessage } from '../sending/createUnsentMessages.ts'
import { strayMs } from '../sending/strayMs.ts'

/** A ritual that hasn't begun by then doesn't come by itself any more. */
const LONGEST_WAIT_MS = 150_000

/**
 * The ritual that was asked for in the conversation in view, from the tap on until it is there. Before the master has
 * begun with it, only this phone knows that it will come.
 */
export function findRitualLaunch({ outbox, useChatPage }: ChatControllerContext): UnsentMessage | undefined {
  const { place } = useChatPage.getState()
  const conversationId = place.kind === 'conversation' ? place.conversationId : undefined
  const draftId = place.kind === 'draft' ? place.draftId : undefined
  return outbox.messages
    .own()
    .find(
      ({ details, state, ...message }) =>
        details?.ritualLaunchMode !== undefined &&
        (state === 'underway' || state === 'opening') &&
        message.conversationId === conversationId &&
        message.draft?.draftId === draftId,
    )
}

export const isLaunchTooOld = ({ lastTry }: UnsentMessage, nowMs: number): boolean =>
  lastTry !== undefined && nowMs - lastTry.startedAtMs > LONGEST_WAIT_MS

/** Its request is open, or was on its way as the app ended and can still reach the server. */
export function isLaunchOnItsWay(message: UnsentMessage, nowMs: number): boolean {
  const { details, lastTry, state } = message
  if (!details?.ritualLaunchMode || isLaunchTooOld(message, nowMs)) return false
  // With the clock set back since, nobody can say how long ago it was: that mustn't hold the next one off.
  if (lastTry?.isFromBefore) return nowMs >= lastTry.startedAtMs && strayMs(lastTry, nowMs) > 0
  return state === 'underway' || (state === 'opening' && !lastTry?.isOver)
}

/** In any conversation: the server may end one ritual for another. */
export const isRitualOnItsWay = (
  { clock, outbox }: Pick<ChatControllerContext, 'clock' | 'outbox'>,
  besides?: UnsentMessage,
): boolean =>
  outbox.messages
    .own()
    .some(message => message.seq !== besides?.seq && isLaunchOnItsWay(message, clock.now()))

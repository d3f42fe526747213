import type { ServerMessage } from '@/api/conversationEndpoints.ts'
import type { ChatBinding } from '@/chat/engine/ChatBinding.ts'
import { messageContentText } from '@/chat/engine/messages/contentBlocks.ts'
import { isLocalLine } from '@/chat/engine/messages/localLines.ts'
import { sleep } from '@/shared/clock.ts'
import { waitForHydration } from '@/state/waitForHydration.ts'
import type { ChatAnswers } from '../answers/createAnswers.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import type { ChatHistory } from '../history/createHistory.ts'
import type { LoadedPage } from '../history/loadHistoryPage.ts'
import { isRitualOnItsWay } from '../ritual/ritualLaunch.ts'
import type { SendingState, SendingTry, UnsentMessage } from './createUnsentMessages.ts'
import { strayMs } from './strayMs.ts'
import type { TurnDelivery } from './turnDelivery.ts'
import type { UnsentOnPage } from './unsentOnPage.ts'

interface Unheard {
  message: UnsentMessage
  sent: ServerMessage
}

interface UnheardMessagesNeeds {
  answers: ChatAnswers
  delivery: TurnDelivery
  history: ChatHistory
  unsent: UnsentOnPage
}

/** Nothing that the history could tell of these is wanted now. */
const KNOWN_STATES: readonly SendingState[] = ['underway', 'unanswered', 'opening']

/**
 * Finds messages that reached the server although nobody heard of it, and those that the master hasn't begun to answer.
 * Only the newest page of the history counts: in an older one the same words would be another message.
 */
export function createUnheardMessages(
  context: ChatControllerContext,
  { answers, delivery, history, unsent }: UnheardMessagesNeeds,
) {
  const { chat, clock, isInCharge, liveConversationId, outbox, shownBinding, useChatPage } = context
  let newest: LoadedPage | null = null

  const keptMessages = () => outbox.messages.ofConversation(liveConversationId())

  /** Pictures wait for the user, and their words with them. A new conversation knows its first message by itself. */
  const tryOf = ({ draft, lastTry, media }: UnsentMessage): SendingTry | undefined =>
    draft || media ? undefined : lastTry

  function find(loaded: LoadedPage) {
    newest = loaded
    const binding = shownBinding()
    if (!binding) return
    const found: Unheard[] = []
    for (const message of keptMessages()) {
      if (KNOWN_STATES.includes(message.state)) continue
      const lastTry = tryOf(message)
      const otherIds = found.map(({ sent }) => sent.id)
      const sent = message.sentId
        ? loaded.page.data.find(({ id }) => id === message.sentId)
        : lastTry && outbox.messages.findArrived(loaded, lastTry, otherIds)
      if (!sent) continue
      unsent.withdraw(message)
      found.push({ message, sent })
    }
    if (found.length > 0) void finish(found, binding)
  }

  /** The user has gone on to say something else, which the page or the server may know first. */
  function isTalkedOver(id: string): boolean {
    const said = [newest?.records ?? [], chat.getState().chat.messages]
    return said.some(messages => {
      const asked = messages.filter(message => message.role === 'user' && !isLocalLine(message.id))
      return asked.some(message => message.id === id) && asked.at(-1)?.id !== id
    })
  }

  /**
   * The master reads all that was said: of several questions only the last is asked. They stay unsent until then, so
   * that none is asked twice.
   */
  async function finish(found: readonly Unheard[], binding: ChatBinding) {
    const author = context.currentUser()
    // The master may have been asked as the app ended.
    const asked = found.flatMap(({ message }) => (message.sentId && message.lastTry) || [])
    const waitMs = Math.max(0, ...asked.map(lastTry => strayMs(lastTry, clock.now())))
    if (waitMs > 0) await sleep(waitMs, clock)
    const last = found.find(({ sent }) => !isTalkedOver(sent.id))
    const answer = last && (await answers.findAnswered(binding, last.sent.id))
    const isHere = author.isHere() && liveConversationId() === binding.conversationId

    for (const { message, sent } of found) {
      const { sentId } = message
      const isTooLate = sent !== last?.sent || isTalkedOver(sent.id) || isOtherRitualWanted(message)
      const isOver = isTooLate || answer?.isAnswered
      const mayBeQueued = sentId !== undefined && answer?.isBusy
      if (!isHere || (!isOver && (!answer || mayBeQueued))) {
        outbox.messages.change(message, { state: 'unclear' })
        continue
      }
      if (!isOver) delivery.ask({ author, kept: message, text: wordsOf(sent) }, sent, binding)
      outbox.messages.arrived(message, sent.id)
    }
  }

  /** The user has tapped another tool since. */
  const isOtherRitualWanted = (message: UnsentMessage): boolean =>
    message.details?.ritualLaunchMode !== undefined &&
    (chat.getState().activeRitual !== null || isRitualOnItsWay(context, message))

  /** An answer that failed isn't asked for again and again, but whoever comes back has it asked for once more. */
  function tryAgain() {
    for (const message of keptMessages()) {
      if (message.state === 'unanswered') outbox.messages.change(message, { state: 'unclear' })
    }
  }

  return {
    /** In what was said last. */
    find,
    pageShown: tryAgain,

    /** Another conversation is shown. */
    async arrive() {
      newest = null
      tryAgain()
      const { place } = useChatPage.getState()
      await Promise.all([history.firstPageHandled(), waitForHydration(outbox.messages.persist)])
      if (!isInCharge() || place !== useChatPage.getState().place) return
      // What was on its way as the app ended may have been read from the phone only now.
      if (newest) find(newest)
      unsent.offerMissing()
    },
  }
}

/** Without the names of the pictures. */
const wordsOf = ({ content }: ServerMessage) =>
  messageContentText(content.filter(({ type }) => type === 'text'))

/*
 * Decides whether something new may begin in the conversation, from the page's state, the chat
 * store and the answers in progress.
 */
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import type { ChatAnswers } from '../answers/createAnswers.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'
import { isRitualOnItsWay } from '../ritual/ritualLaunch.ts'

/** All that was said before is here, and neither an answer nor a ritual goes on. */
export function isMasterListening(context: ChatControllerContext, answers: ChatAnswers): boolean {
  const { chat, shownBinding, useChatPage } = context
  const { history, knowsRunState, ritualPosition } = useChatPage.getState()
  const { chat: conversation, activeRitual, pendingAskInput } = chat.getState()
  const isAnswering = isRunActive(conversation) || answers.isAnswering()
  // May hold an object, such as the active ritual, instead of a boolean: only its truthiness
  // counts.
  const isBusy = isAnswering || activeRitual || pendingAskInput || isRitualOnItsWay(context)
  // A history that failed counts like one that is still loading: nothing begins until it is there.
  const isUpToDate = history === 'ready' && knowsRunState && ritualPosition === 'known'
  return shownBinding() !== null && isUpToDate && !isBusy
}

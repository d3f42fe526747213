import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import type { ChatAnswers } from '../answers/createAnswers.ts'
import type { ChatControllerContext } from '../ChatControllerContext.ts'

/** All that was said before is here, and neither an answer nor a ritual goes on. */
export function isMasterListening(
  { chat, shownBinding, useChatPage }: ChatControllerContext,
  answers: ChatAnswers,
): boolean {
  const { history, knowsRunState, ritualPosition } = useChatPage.getState()
  const { chat: conversation, activeRitual, pendingAskInput } = chat.getState()
  const isBusy = isRunActive(conversation) || answers.isAnswering() || activeRitual || pendingAskInput
  const isUpToDate = history === 'ready' && knowsRunState && ritualPosition === 'known'
  return shownBinding() !== null && isUpToDate && !isBusy
}

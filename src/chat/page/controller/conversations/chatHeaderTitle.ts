import type { ChatCard } from '@/chat/engine/cards/ChatCard.ts'
import { liuyaoStepFromRequestType } from '@/chat/engine/ritual/liuyaoRitual.ts'
import { isRunActive } from '@/chat/engine/state/ChatState.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'
import { asPlainObject } from '@/shared/values.ts'
import { parseSubjectLookup } from '../../cards/parseSubjectLookup.ts'
import type { ConversationPanelModel } from './conversationRows.ts'

export const DEFAULT_PERSONA_TITLE = '老师'

type Conversation = Pick<ChatStoreState, 'chat' | 'pendingAskInput' | 'pendingLiuyaoConfirm' | 'inlineCards'>

/** The conversation's name, unless the master writes or waits for an answer. */
export function chatHeaderTitle(
  chat: Conversation,
  { main, subs }: ConversationPanelModel,
  personaTitle: string,
): string {
  if (isAwaitingUserInput(chat)) return '等待用户输入...'
  if (isRunActive(chat.chat) && !hasInteractiveCardWaiting(chat)) return '正在输入...'
  const current = main?.isCurrent ? undefined : subs.find(({ isCurrent }) => isCurrent)
  return current?.title.trim() || (personaTitle.trim() ? personaTitle : DEFAULT_PERSONA_TITLE)
}

const isRunning = ({ status }: ChatCard) => status === 'running'

const isAwaitingUserInput = ({ pendingAskInput, inlineCards }: Conversation) =>
  pendingAskInput !== null || inlineCards.some(card => isRunning(card) && card.kind === 'bazi_birth')

/** The run goes on only when the user has chosen. */
function hasInteractiveCardWaiting({ chat, pendingLiuyaoConfirm, inlineCards }: Conversation): boolean {
  const isQuestion = ({ kind, payload }: ChatCard) =>
    ['bazi_pick', 'bazi_review', 'ask_choice'].includes(kind) ||
    (kind === 'liuyao' && liuyaoStepFromRequestType(asPlainObject(payload)) !== null)
  // He has found several people for a name. His search is done then, but not his question.
  const asksForWhom = ({ runId, payload }: ChatCard) =>
    (!runId || runId === chat.activeRunId) && parseSubjectLookup(payload)?.kind === 'ambiguous'
  return (
    pendingLiuyaoConfirm !== null ||
    inlineCards.some(card => (isRunning(card) && isQuestion(card)) || asksForWhom(card))
  )
}

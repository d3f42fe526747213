import type { ChatMessageRecord } from '@/chat/engine/messages/ChatMessageRecord.ts'
import { isLocalLine } from '@/chat/engine/messages/localLines.ts'
import { hasVisibleText } from '@/chat/engine/messages/visibleText.ts'
import type { ChatStoreState } from '@/chat/engine/store/ChatStoreState.ts'

/** The master works on an answer of which nothing can be read yet. */
export function isReplyTyping({ chat }: Pick<ChatStoreState, 'chat'>): boolean {
  const { activeRunId, streamingId, messages } = chat
  return activeRunId !== null || messages.some(({ id, text }) => id === streamingId && text === '')
}

/** The tool that the run uses now, for the line "…正在…". */
export function runningToolName({ chat, inlineCards }: Pick<ChatStoreState, 'chat' | 'inlineCards'>) {
  const { activeRunId } = chat
  return inlineCards.find(
    ({ status, toolName, runId }) =>
      status === 'running' && toolName && (activeRunId === null || runId === activeRunId),
  )?.toolName
}

export const lastAvatarMessageId = (messages: readonly ChatMessageRecord[]) =>
  messages.findLast(({ role }) => role === 'avatar')?.id

/** Further back, a question without an answer is one that failed. */
const RECENT_MESSAGES = 12

/** The user has asked more than the master has answered. */
export function isAnswerMissing({
  chat,
  messageCards,
}: Pick<ChatStoreState, 'chat' | 'messageCards'>): boolean {
  const answers = new Set<string>()
  let openQuestions = 0
  for (const { id, role, runId = id, text } of chat.messages.slice(-RECENT_MESSAGES)) {
    if (isLocalLine(id) || (!messageCards[id] && !hasVisibleText(text))) continue
    if (role === 'user') openQuestions += 1
    else if (!answers.has(runId)) {
      answers.add(runId)
      openQuestions = Math.max(0, openQuestions - 1)
    }
  }
  return openQuestions > 0
}
